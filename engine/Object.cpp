#include "engine/Object.h"

#include <vector>

namespace {
std::vector<Object*>& closedObjects() {
  static std::vector<Object*> objects;
  return objects;
}
}  // namespace

Object::~Object() {
  if (m_life) *m_life = false;
}

void Object::close() {
  if (m_closed) return;
  m_closed = true;
  if (m_life) *m_life = false;
  onClose();
}

std::shared_ptr<const bool> Object::life() const {
  if (!m_life) m_life = std::make_shared<bool>(!m_closed);
  return m_life;
}

void DeletionQueue::add(Object* object) {
  closedObjects().push_back(object);
}

void DeletionQueue::deleteAll() {
  // Deleting an object adds what it owned to the queue, so this repeats until the queue is empty.
  while (!closedObjects().empty()) {
    std::vector<Object*> objects;
    objects.swap(closedObjects());
    for (Object* object : objects) delete object;
  }
}
