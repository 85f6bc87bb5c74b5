-- Whose scenes somebody was given. After a video is deleted its scene may get others, and be shown to fewer people.
create table begun_videos (
    person integer not null,
    video integer not null,
    primary key (person, video)) without rowid;
insert into begun_videos select b.person, v.id from begun_levels b join videos v on v.level = b.level;
drop table begun_levels;
