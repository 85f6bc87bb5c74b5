-- Who acts in a video, and in which outfit. When it is deleted, its scene may get others, and be shown to fewer people.
create table video_cast (
    video integer not null,
    character integer not null,
    outfit integer not null,
    primary key (video, character, outfit)) without rowid;
create index videos_with_characters on video_cast (character);
create index videos_with_outfits on video_cast (outfit) where outfit > 0;
insert into video_cast select v.id, a.character, a.outfit from level_cast a join videos v on v.level = a.level where a.was_shown;

alter table level_cast drop column was_shown;
