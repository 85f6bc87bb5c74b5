-- How changes were answered, under the keys that clients send with them.
create table given_answers (
    person integer not null,
    key text not null,
    type text not null,
    content blob not null,
    at integer not null,
    primary key (person, key)) without rowid;
create index given_answers_by_time on given_answers (at);
