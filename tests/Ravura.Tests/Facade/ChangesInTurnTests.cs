/*
 * Checks that two opposite changes started together reach the server in the order they were
 * called, even when the first has to be sent twice. The test's server answers the first change
 * with 503, and Change starts both calls at once; the recorded requests must then be the first
 * change, its repeat and only after that the second. If the second overtook the repeat, the server
 * would end in the state that the user had just taken back.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Scripts.ClientServer.Chat;
using Ravura.Tests.Http;

namespace Ravura.Tests.Facade;

public class ChangesInTurnTests
{
    [Theory]
    [InlineData("video", "/unlike")]
    [InlineData("comment", "/like")]
    [InlineData("message", "/like")]
    [InlineData("person", "/follower")]
    [InlineData("sound", "/favorite-sound/1/0")]
    [InlineData("muting", "/mute/0")]
    [InlineData("role", "/role/4")]
    public async Task What_is_taken_back_at_once_stays_so_although_the_first_request_has_to_be_repeated(string target, string ending)
    {
        var isBusy = true;
        using var client = await SignedInClient.StartAsync(request =>
        {
            // The status is chosen before isBusy is cleared, so the first request other than GET
            // gets 503 and later ones get 200.
            var reply = new Reply(request.Method != "GET" && isBusy ? 503 : 200, Headers: $"{Idempotency.SUPPORT_HEADER}: 1\r\n");
            isBusy &= request.Method == "GET";
            return reply;
        });
        // This GET brings a reply with the support header before any change is sent. It is request
        // 0, which the slice below leaves out.
        await client.Ravura.GetNewestFeedVideoIdAsync();

        await Task.WhenAll(Change(client.Ravura, target));

        var changes = client.Requests[1..];
        Assert.Equal(3, changes.Length);
        Assert.Equal((changes[0].Method, changes[0].Path), (changes[1].Method, changes[1].Path));
        Assert.NotEqual((changes[0].Method, changes[0].Path), (changes[2].Method, changes[2].Path));
        Assert.EndsWith(ending, changes[2].Path);
    }

    /// <summary>
    /// Both calls start while the array is built, before WhenAll waits for either. "person" has no
    /// arm of its own and takes the default.
    /// </summary>
    private static Task[] Change(ServerRavura ravura, string target) => target switch
    {
        "video" => [ravura.LikeVideoAsync(1), ravura.UnlikeVideoAsync(1)],
        "comment" => [ravura.LikeCommentAsync(1, 2), ravura.UnlikeCommentAsync(1, 2)],
        "message" => [ravura.LikeMessage(1, 2), ravura.UnlikeMessage(1, 2)],
        "sound" => [ravura.AddSoundToFavouriteList(SoundType.Song, 1), ravura.RemoveSoundFromFavouriteList(SoundType.Song, 1)],
        "muting" =>
        [
            ravura.MuteChatNotifications(1, MuteChatTimeOptions.Permanent), ravura.MuteChatNotifications(1, MuteChatTimeOptions.None),
        ],
        "role" => [ravura.UpdateCrewMemberRole(1, 2, 3), ravura.UpdateCrewMemberRole(1, 2, 4)],
        _ => [ravura.StartFollow(1), ravura.StopFollow(1)],
    };
}
