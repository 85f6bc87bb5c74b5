-- Files used to be kept as they came, with all that phones write into them.
insert into tasks_to_do (id, kind, data, due) select next, 'OlderFilesToClean', '{}', (unixepoch() + 120) * 1000 from ids;
update ids set next = next + 1;
