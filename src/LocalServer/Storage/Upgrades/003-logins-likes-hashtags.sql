-- A login lasts over all renewals of its refresh token; access tokens name it, and end with it.
alter table refresh_tokens add column login integer not null default 0;

-- A like is rewarded once, however often it is taken back and given again.
create table rewarded_likes (
    video integer not null,
    person integer not null,
    primary key (video, person)) without rowid;
insert into rewarded_likes select video, person from likes;

-- The sample user's favourites are planted once.
insert into facts select 'favourites planted', '' from facts where name = 'world';

create index videos_by_time on videos (created_at, id);
create index videos_by_likes on videos (likes, id);

-- Counted over public videos only, and kept up to date, since every video of a feed shows them.
alter table hashtags add column uses integer not null default 0;
alter table hashtags add column views integer not null default 0;

create view public_videos as select id, views from videos where is_shown and access = 0 and not is_message;

update hashtags set (uses, views) = (
    select count(*), coalesce(sum(v.views), 0) from video_hashtags u join public_videos v on v.id = u.video where u.hashtag = hashtags.id);

create trigger count_new_hashtag after insert on video_hashtags begin
    update hashtags set uses = uses + 1, views = hashtags.views + v.views
    from public_videos v where v.id = new.video and hashtags.id = new.hashtag;
end;

create trigger count_removed_hashtag after delete on video_hashtags begin
    update hashtags set uses = uses - 1, views = hashtags.views - v.views
    from public_videos v where v.id = old.video and hashtags.id = old.hashtag;
end;

create trigger count_changed_video after update of data, is_shown, views on videos begin
    update hashtags set uses = uses - 1, views = views - old.views
    where old.is_shown and old.access = 0 and not old.is_message and id in (select hashtag from video_hashtags where video = old.id);
    update hashtags set uses = uses + 1, views = views + new.views
    where new.is_shown and new.access = 0 and not new.is_message and id in (select hashtag from video_hashtags where video = new.id);
end;

-- Templates used to outlive their levels.
delete from templates where data ->> '$.LevelId' in (select id from levels where is_deleted);
