using Models;
using Modules.Chat;
using Modules.TempSaves.Manager;
using Modules.UserScenarios.Implementation.Common;
using Navigation.Args;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.PublishPage;

/// <summary>Sends a new video to the chats and users that were chosen with it.</summary>
public sealed class VideoToChats(
    IChatService chatService, UnfinishedVideos unfinishedVideos, SecondTry secondTry, SnackBarHelper snackBars, PublishingLocalization texts)
    : IUserDataOwner
{
    /// <summary>Videos that nobody finds but in a chat, with their levels.</summary>
    private readonly Dictionary<long, long> _messages = [];

    /// <summary>A video message is unfinished until it has been sent.</summary>
    public void OnPublished(Video video)
    {
        if (video.IsPublishedAsMessage()) _messages[video.Id] = video.LevelId ?? 0;
        else if (video.LevelId is { } levelId) unfinishedVideos.ForgetMessage(levelId);
    }

    public async Task ShareVideoToChats(long videoId, MessagePublishInfo? messagePublishInfo)
    {
        if (!ExitToChatPageStateHelper.HasUserSelectedDirectMessageVideoSend(messagePublishInfo)) return;

        var destinations = new ShareDestinationData(messagePublishInfo!.ShareDestination);
        var result = await chatService.PostMessage(destinations.ToMessage(videoId, messagePublishInfo.MessageText));
        if (result.IsSuccess)
        {
            Forget(videoId);
            snackBars.ShowSuccessDarkSnackBar(texts.MessageSent);
            return;
        }

        if (!result.IsError) return;

        Log.Error($"Failed to post message: {result.ErrorMessage}");
        if (!_messages.ContainsKey(videoId)) snackBars.ShowFailSnackBar(texts.MessageNotSent);
        else secondTry.Offer(
            texts.MessageNotSent, texts.NotKept, () => _ = ShareVideoToChats(videoId, messagePublishInfo), () => Forget(videoId));
    }

    public void ClearUserData() => _messages.Clear();

    private void Forget(long videoId)
    {
        if (_messages.TryGetValue(videoId, out var levelId)) unfinishedVideos.ForgetMessage(levelId);
    }
}
