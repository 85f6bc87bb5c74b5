-- Whose characters somebody was given to act in his videos. What he has begun with them is his to finish when they are locked or deleted.
create table given_characters (
    person integer not null,
    character integer not null,
    primary key (person, character)) without rowid;
