#pragma once

#include <functional>
#include <list>
#include <string>

#include "core/Anim.h"

// Holds the player's money outside the game. The game's servers hear from it what was paid, again and again
// until they have answered: they give the goods, and nobody else's word counts there.
class Bank {
 public:
  enum Result { Paid, GivenBack };  // what the servers refuse costs nothing
  using Over = std::function<void(Result)>;

  ~Bank();

  int balance() const { return m_balance; }
  // `servers` is the address of their web API. It is over once they have answered, or could not be reached.
  void pay(const std::string& servers, const std::string& order, int price, Over over);

 private:
  struct Payment {
    std::string url, told;
    int price;
    Over over;
    double wait = 1000;  // milliseconds, up to the next try
    int request = 0;
    TimerAnim again{};
  };
  void tell(std::list<Payment>::iterator payment);

  int m_balance = 1000;  // yuan
  std::list<Payment> m_payments;
};
