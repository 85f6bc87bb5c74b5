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
    extension integer not null,

    -- What came, while it is being converted.
    source text,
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
    is_deleted integer not null default false,
    likes integer not null default 0,
    views integer not null default 0,
    comments integer not null default 0,
    shares integer not null default 0,
    remixes integer not null default 0,
    owner integer as (data ->> '$.OwnerId'),
    access integer as (data ->> '$.Access'),
    is_message integer as (data ->> '$.IsMessage'),
    created_at text as (data ->> '$.CreatedAt'),
    upload text as (data ->> '$.UploadId'),
    share_key text as (data ->> '$.ShareKey'),
    level integer as (data ->> '$.LevelId'),
    task integer as (data ->> '$.TaskId'),
    template integer as (data ->> '$.TemplateId'),
    remixed_from integer as (data ->> '$.RemixedFromId'));
create index videos_of_people on videos (owner);
create unique index videos_of_uploads on videos (upload);
create unique index videos_by_share_key on videos (share_key);
create index videos_of_levels on videos (level);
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

-- Named by the class that holds the task; due and struck off by the worker.
create table tasks_to_do (
    id integer primary key,
    kind text not null,
    data text not null,
    due integer not null,
    tries integer not null default 0);
create index due_tasks on tasks_to_do (due);

create table notices (
    id integer primary key,
    person integer not null,
    data text not null,
    at integer not null,
    has_read integer not null default false);
create index notices_of_people on notices (person, id);

create table shares (
    person integer not null,
    day integer not null,
    count integer not null,
    primary key (person, day)) without rowid;

create table reports (
    id integer primary key,
    person integer not null,
    about text not null,
    reason integer not null,
    message text,
    at integer not null);

create table chats (
    id integer primary key,
    type integer not null,
    title text,
    is_asked_for integer not null default false);

create table chat_members (
    chat integer not null references chats on delete cascade,
    person integer not null,
    place integer not null,
    last_read integer not null default 0,
    muted_until integer,
    is_member integer not null default true,
    primary key (chat, person)) without rowid;
create index chats_of_people on chat_members (person);

create table messages (
    id integer primary key,
    chat integer not null references chats on delete cascade,
    type integer not null,
    author integer,
    text text,
    video integer,
    reply_to integer,
    files text,
    at integer not null,
    is_deleted integer not null default false);
create index messages_of_chats on messages (chat, id);
create index messages_with_videos on messages (video) where video is not null;

create table message_likes (
    message integer not null references messages on delete cascade,
    person integer not null,
    primary key (message, person)) without rowid;

create table crews (
    id integer primary key,
    data text not null,
    chat integer not null references chats,
    name text collate nocase as (data ->> '$.Name'));
create unique index crew_names on crews (name);

create table crew_members (
    person integer primary key,
    crew integer not null references crews on delete cascade,
    role integer not null,
    joined_at integer not null);
create index members_of_crews on crew_members (crew);

-- What each member brought their crew in a week.
create table trophies (
    person integer not null,
    crew integer not null,
    week integer not null,
    count integer not null,
    primary key (crew, week, person)) without rowid;

create table crew_invitations (
    crew integer not null references crews on delete cascade,
    person integer not null,
    primary key (person, crew)) without rowid;

create table crew_requests (
    id integer primary key,
    crew integer not null references crews on delete cascade,
    person integer not null,
    pitch text,
    unique (crew, person));

-- Two entries of a style battle, as one person is asked to compare them.
create table battles (
    id integer primary key,
    task integer not null,
    person integer not null,
    first integer not null,
    second integer not null,
    voted integer);
create index battles_of_tasks on battles (task, person);

-- The videos that somebody rates after publishing a level.
create table rating_rounds (
    level integer primary key,
    person integer not null,
    videos text not null,
    is_closed integer not null default false);

create table ratings (
    level integer not null,
    video integer not null,
    rating integer not null,
    primary key (video, level)) without rowid;

create table message_reports (
    id integer primary key,
    chat integer not null references chats on delete cascade,
    message integer not null,
    person integer not null,
    reason integer not null,
    text text,
    at integer not null,
    closed_at integer,
    is_hidden integer not null default false);

create table finished_actions (
    person integer not null,
    action integer not null,
    primary key (person, action)) without rowid;

-- Records of the client's editor models, one store for all their types.
create table entities (
    type text not null collate nocase,
    id integer not null,
    owner integer not null,
    data text not null,
    primary key (type, id)) without rowid;

create table baked_views (
    id integer primary key,
    character integer not null,
    data text not null);
create index baked_views_of_characters on baked_views (character);

-- When people of the sample world did something by themselves.
create table sample_actions (at integer not null);
