-- Records that are read and written whole are kept as JSON in "data"; what is searched by is derived from it.

create table facts (name text primary key, value text not null) without rowid;

create table ids (next integer not null);
insert into ids values (1000000);

create table accounts (
    id integer primary key,
    data text not null,
    email text collate nocase as (data ->> '$.Email'),
    phone text as (data ->> '$.PhoneNumber'),
    apple_id text as (data ->> '$.AppleId'),
    google_id text as (data ->> '$.GoogleId'));
create unique index account_emails on accounts (email) where email is not null;
create unique index account_phones on accounts (phone) where phone is not null;
create unique index account_apple_ids on accounts (apple_id) where apple_id is not null;
create unique index account_google_ids on accounts (google_id) where google_id is not null;

create table refresh_tokens (
    hash blob primary key,
    account integer not null references accounts on delete cascade,
    former blob) without rowid;
create index refresh_tokens_of_accounts on refresh_tokens (account);

create table people (
    id integer primary key,
    data text not null,
    nickname text collate nocase as (data ->> '$.Nickname'),
    invitation_code text collate nocase as (data ->> '$.InvitationCode'));
create unique index people_nicknames on people (nickname);
create unique index people_invitation_codes on people (invitation_code);

create table uploads (
    id text primary key,
    secret text not null unique,
    owner integer not null,
    begun_at integer not null,
    blob text) without rowid;

create table files (
    version text primary key,
    kind text not null,
    record integer not null,
    blob text not null,
    extension integer not null) without rowid;

create table follows (
    follower integer not null,
    followed integer not null,
    at integer not null,
    primary key (follower, followed)) without rowid;
create index followers on follows (followed, follower);

create table blocks (
    owner integer not null,
    blocked integer not null,
    at integer not null,
    primary key (owner, blocked)) without rowid;
create index blockers on blocks (blocked, owner);

create table characters (
    id integer primary key,
    data text not null,
    is_deleted integer not null default false,
    owner integer as (data ->> '$.OwnerId'));
create index characters_of_people on characters (owner);

create table progress (id integer primary key, data text not null);

create table bookings (
    person integer not null,
    reason text not null,
    soft integer not null,
    hard integer not null,
    at integer not null,
    primary key (person, reason)) without rowid;

create table videos (
    id integer primary key,
    data text not null,
    is_shown integer not null default false,
    likes integer not null default 0,
    views integer not null default 0,
    comments integer not null default 0,
    shares integer not null default 0,
    remixes integer not null default 0,
    owner integer as (data ->> '$.OwnerId'),
    access integer as (data ->> '$.Access'),
    is_message integer as (data ->> '$.IsMessage'),
    created_at text as (data ->> '$.CreatedAt'),
    level integer as (data ->> '$.LevelId'),
    task integer as (data ->> '$.TaskId'),
    template integer as (data ->> '$.TemplateId'),
    remixed_from integer as (data ->> '$.RemixedFromId'));
create index videos_of_people on videos (owner);
create index videos_of_tasks on videos (task);
create index videos_of_templates on videos (template);
create index remixes_of_videos on videos (remixed_from);

-- Who is in a video: with a character, or named beside it.
create table video_people (
    video integer not null,
    person integer not null,
    has_character integer not null,
    primary key (video, person)) without rowid;
create index videos_with_people on video_people (person);

create table video_sounds (
    video integer not null,
    sound integer not null,
    type integer not null,
    primary key (video, type, sound)) without rowid;
create index videos_with_sounds on video_sounds (type, sound);

create table hashtags (id integer primary key, name text not null unique collate nocase);

create table video_hashtags (
    video integer not null,
    hashtag integer not null,
    primary key (video, hashtag)) without rowid;
create index videos_with_hashtags on video_hashtags (hashtag);

create table likes (
    video integer not null,
    person integer not null,
    at integer not null,
    primary key (video, person)) without rowid;

create table views (
    video integer not null,
    person integer not null,
    view text not null,
    primary key (video, person, view)) without rowid;

create table comments (
    id integer primary key,
    video integer not null,
    author integer not null,
    text text not null,
    key text not null,
    root integer,
    reply_to integer,
    at integer not null,
    likes integer not null default 0,
    is_deleted integer not null default false);
create index comments_of_videos on comments (video, root);

create table comment_likes (
    comment integer not null,
    person integer not null,
    primary key (comment, person)) without rowid;

create table levels (
    id integer primary key,
    data text not null,
    owner integer not null,
    is_draft integer not null,
    is_deleted integer not null default false,
    created_at integer not null);
create index levels_of_people on levels (owner);

create table templates (
    id integer primary key,
    data text not null,
    owner integer as (data ->> '$.CreatorId'),
    title text collate nocase as (data ->> '$.Title'));

create table outfits (
    id integer primary key,
    data text not null,
    is_deleted integer not null default false,
    owner integer as (data ->> '$.OwnerId'));
create index outfits_of_people on outfits (owner);

create table purchases (
    person integer not null,
    type integer not null,
    asset integer not null,
    at integer not null,
    primary key (person, type, asset)) without rowid;

create table favourite_sounds (
    person integer not null,
    type integer not null,
    sound integer not null,
    at integer not null,
    primary key (person, type, sound)) without rowid;


create table user_sounds (
    id integer primary key,
    data text not null,
    owner integer as (data ->> '$.OwnerId'));
create index sounds_of_people on user_sounds (owner);
