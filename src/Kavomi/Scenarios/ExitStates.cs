/*
 * Ends a user's flow by leading to the page where it should finish. Each state names its
 * ScenarioState in Type and does its work in Run, which mostly frees level assets first and then
 * moves the page manager on. States that need to know where the flow came from, or what it was
 * about, read it from a typed Context, which must be set before Run. The chat exit alone may have
 * to ask the server for its destination, and falls back to the inbox.
 */
using Modules.Amplitude;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Tasks;

namespace Modules.UserScenarios.Implementation.Common;

public interface ITasksExitContext : IExitContext
{
    /// <summary>
    /// May be null; TasksExitState passes it on to the tasks page as it is.
    /// </summary>
    TaskFullInfo? Task { get; set; }
}

/// <summary>Goes back to the page on which the flow was started.</summary>
public sealed class PreviousPageExitState(ILevelManager levelManager, PageManager pageManager, VideoManager videoManager)
    : ExitStateBase<IExitContext>, IResolvable
{
    public override ScenarioState Type => ScenarioState.PreviousPageExit;

    public override void Run()
    {
        // Playing and loading are stopped before the assets are unloaded, so that neither goes on
        // with assets that are being removed.
        levelManager.StopCurrentPlayMode();
        levelManager.CancelLoadingCurrentAssets();
        levelManager.UnloadAllAssets();
        levelManager.CleanUp();
        // The check comes after the cleaning, so the level is released even when no page change is
        // needed.
        if (pageManager.IsCurrentPage(Context.OpenedFromPage)) return;

        // A page that the user was just leaving when the flow began is in no history.
        if (pageManager.HistoryContains(Context.OpenedFromPage)) pageManager.MoveBackTo(Context.OpenedFromPage);
        else pageManager.MoveNext(new GeneralFeedArgs(videoManager), savePrevPageToHistory: false);
    }
}

public sealed class FeedExitState(
    ILevelManager levelManager, VideoManager videoManager, PageManager pageManager, AmplitudeManager amplitude)
    : ExitStateBase, IResolvable
{
    public override ScenarioState Type => ScenarioState.FeedExit;

    public override void Run()
    {
        levelManager.UnloadAllAssets();
        // The page being left is kept out of the history, so going back from the feed does not
        // lead into the finished flow.
        pageManager.MoveNext(GetFeedArgs(), savePrevPageToHistory: false);
    }

    /// <summary>With its former arguments the feed goes on where the user left it.</summary>
    private GeneralFeedArgs GetFeedArgs()
    {
        var listType = amplitude.IsForMeFeatureEnabled() ? VideoListType.ForMe : VideoListType.New;
        // The history is asked first, and arguments of another type become null through the cast.
        var former = pageManager.HistoryContains(PageId.Feed) ? pageManager.GetLastArgsForPage(PageId.Feed) as GeneralFeedArgs : null;
        // If the feed was on New and ForMe is now enabled, the types differ and new arguments are
        // made. Null never equals a list type, so a missing former feed goes the same way.
        if (former?.VideoListType == listType) return former;

        var args = new GeneralFeedArgs(videoManager);
        args.SetVideoListType(listType);
        return args;
    }
}

public sealed class ProfileExitState(ILevelManager levelManager, PageManager pageManager) : ExitStateBase, IResolvable
{
    public override ScenarioState Type => ScenarioState.ProfileExit;

    public override void Run()
    {
        levelManager.UnloadAllAssets();
        pageManager.MoveNext(new UserProfileArgs(showBackButton: false, showNavigationBar: true), savePrevPageToHistory: false);
    }
}

public sealed class TasksExitState(ILevelManager levelManager, PageManager pageManager) : ExitStateBase<ITasksExitContext>, IResolvable
{
    public override ScenarioState Type => ScenarioState.TasksExit;

    public override void Run()
    {
        levelManager.UnloadAllAssets();
        // Opens the tab with index 1 instead of leaving the choice to the page.
        pageManager.MoveNext(new TasksPageArgs(Context.Task, tabIndex: 1), savePrevPageToHistory: false);
    }
}

public sealed class HomePageExitState(ILevelManager levelManager, PageManager pageManager) : ExitStateBase, IResolvable
{
    public override ScenarioState Type => ScenarioState.HomePageExit;

    public override void Run()
    {
        levelManager.UnloadAllAssets();
        // Unlike the feed, profile and tasks exits, this one leaves savePrevPageToHistory at its
        // default.
        pageManager.MoveNext(new HomePageArgs());
    }
}

public sealed class InboxPageExitState(PageManager pageManager) : ExitStateBase, IResolvable
{
    public override ScenarioState Type => ScenarioState.InboxPageExit;

    /// <summary>
    /// Has no level manager and unloads nothing, so a flow that ends here must not rely on it to
    /// release level assets.
    /// </summary>
    public override void Run() => pageManager.MoveNext(new InboxPageArgs());
}

public sealed class CrewPageExitState(PageManager pageManager) : ExitStateBase, IResolvable
{
    public override ScenarioState Type => ScenarioState.CrewPageExit;

    public override void Run() => pageManager.MoveNext(new CrewPageArgs());
}

/// <summary>Opens the chat that the flow came from, else the one that the video went to, else the inbox.</summary>
public abstract class ChatPageExitStateBase<TContext>(PageManager pageManager, IRavura ravura)
    : ExitStateBase<TContext>, IResolvable
{
    /// <summary>The user waits, and the inbox leads to the chat, too.</summary>
    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(3);

    public override ScenarioState Type => ScenarioState.ChatPageExit;

    /// <summary>
    /// The chat from which the flow was started. If it is set, the server is not asked.
    /// </summary>
    protected abstract ChatInfo? ChatRequestedToOpenOnFinish { get; }

    /// <summary>
    /// Consulted only without a requested chat; null leads to the inbox.
    /// </summary>
    protected abstract MessagePublishInfo? MessagePublishInfo { get; }

    public override async void Run()
    {
        // Run is async void, so it returns to its caller at this await, and the page changes only
        // when the search has ended.
        var chat = ChatRequestedToOpenOnFinish ?? await FindChosenChat();
        pageManager.MoveNext(chat is null ? new InboxPageArgs() : new ChatPageArgs(chat, openInboxPageOnExit: true));
    }

    private async Task<ChatInfo?> FindChosenChat()
    {
        // The time counts from here and covers the one request that the switch makes.
        using var patience = new CancellationTokenSource(PATIENCE);
        // Only the first receiver counts, and chats go before users: with chats A and B and user
        // C, chat A is opened. Null or empty lists do not match, and if both are so, the result is
        // null.
        var result = MessagePublishInfo?.ShareDestination switch
        {
            { Chats: [var chat, ..] } => await ravura.GetChatById(chat.Id, patience.Token),
            { Users: [var user, ..] } => await ravura.GetDirectMessageChatByGroupId(user.MainGroupId, patience.Token),
            _ => null,
        };
        // Anything but a success ends in null, which Run turns into the inbox.
        if (result is { IsSuccess: true }) return result.Model;

        // Logs a missing destination and a server error. A result that is neither success nor
        // error is left unlogged.
        if (result is null or { IsError: true }) Log.Error(result?.ErrorMessage ?? "Failed to open chat, because context is missed");
        return null;
    }
}
