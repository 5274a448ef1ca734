#pragma once

// Makes the layout loader know every kind of widget. Once, before the first layout.
void registerWidgets();
