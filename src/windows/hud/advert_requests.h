#pragma once

#include <cstdint>
#include <span>
#include <vector>

// What the windows of party adverts ask the server for. An advert holds six jobs.
void RegisterAdvert(std::span<const std::int16_t> jobs);
void SearchAdverts(std::span<const std::int16_t> jobs);  // those that want one of them; without any, all
void WithdrawAdvert();

// The jobs that an advert can ask for: the scripts' choice, else of those that bear one name the first.
std::vector<std::int16_t> ListAdvertJobs();
