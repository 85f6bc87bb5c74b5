using Microsoft.Data.Sqlite;

/// <summary>Adds copies of the sample people with their videos, follows and tags to a server's database.</summary>
internal static class LargeWorld
{
    private const int IDS_OF_A_COPY = 10_000;

    public static void Grow(string database, int times)
    {
        using var connection = new SqliteConnection($"Data Source={database};Pooling=false");
        connection.Open();
        for (var copy = 1; copy < times; copy++)
        {
            var by = copy * IDS_OF_A_COPY;
            using var command = connection.CreateCommand();
            command.CommandText = $"""
                begin;
                insert into people select id + {by},
                    json_set(data, '$.Id', id + {by}, '$.Nickname', nickname || {by}, '$.InvitationCode', invitation_code || {by})
                    from people where id < {IDS_OF_A_COPY};
                insert into follows select follower + {by}, followed + {by}, at from follows where follower < {IDS_OF_A_COPY};
                insert into videos (id, data, is_shown, likes, views) select id + {by},
                    json_set(data, '$.Id', id + {by}, '$.OwnerId', owner + {by}, '$.ShareKey', share_key || {by}, '$.FilmId', 1),
                    is_shown, likes, views from videos where id < {IDS_OF_A_COPY};
                insert into video_people select video + {by}, person + {by}, has_character from video_people where video < {IDS_OF_A_COPY};
                insert into video_hashtags select video + {by}, hashtag from video_hashtags where video < {IDS_OF_A_COPY};
                insert into video_sounds select video + {by}, sound, type from video_sounds where video < {IDS_OF_A_COPY};
                commit;
                """;
            command.ExecuteNonQuery();
        }
    }
}
