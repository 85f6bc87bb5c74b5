/*
 * Picks the buttons that fit the current video and its list, and shows the comment panel if none
 * of them is active. While the panel is active, FeedPage initializes it with the video that starts
 * playing; OnInitialized then decides button by button, and FillWithComment looks at the outcome.
 * The challenge button may need its task from the server, so its part can finish later and settle
 * the comment panel once more.
 */
using Extensions;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.MusicSelection;

namespace UIManaging.Pages.Feed.Core;

/// <summary>
/// Stands below the videos where there is no navigation bar. It begins a video of the user's own from what the list is about;
/// else it invites to comment.
/// </summary>
public sealed class FeedBottomPanel : BaseContextDataView<FeedVideoModel>
{
    [Expected] private UseTemplateButton _useTemplateButton = null!;
    [Expected] private UseTemplateButton _startChallengeButton = null!;
    [Expected] private UseForRemixButton _useForRemixButton = null!;
    [Expected] private UseFavoriteSoundButton _useFavoriteSoundButton = null!;
    [Expected] private CreateNewVideoMessageButton _useMessageTemplateButton = null!;
    [Expected] private FeedAddCommentPanel _addCommentPanel = null!;

    [Inject] private ITasksRavura _ravura = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;

    /// <summary>
    /// The task fetched last, kept from one video to the next; null before the first answer and
    /// after a failure.
    /// </summary>
    private TaskFullInfo? _task;

    public event Action CommentRequested { add => _addCommentPanel.CommentRequested += value; remove => _addCommentPanel.CommentRequested -= value; }

    public event Action RemixStarted { add => _useForRemixButton.ButtonClicked += value; remove => _useForRemixButton.ButtonClicked -= value; }

    /// <summary>Until the first video of a list is there.</summary>
    public void Hide()
    {
        foreach (var button in Buttons()) button.SceneObject.SetActive(false);
        _addCommentPanel.SceneObject.SetActive(false);
    }

    protected override void OnInitialized()
    {
        var model = ContextData!;
        ShowTemplateButton(model);
        ShowChallengeButton(model);
        _useForRemixButton.SceneObject.SetActive(model is { CanUseForRemix: true, Video.IsRemixable: true });
        _useForRemixButton.Initialize(model);
        _useFavoriteSoundButton.SceneObject.SetActive(model.OpenedWithSound is not null);
        // Videos of one list share the sound, so the button is set up again only when the sound
        // differs from its present one.
        if (model.OpenedWithSound is { } sound && sound != _useFavoriteSoundButton.ContextData) _useFavoriteSoundButton.Initialize(sound);
        _useMessageTemplateButton.SceneObject.SetActive(model.Video.IsPublishedAsMessage());
        _addCommentPanel.Toggle(model.Video.AllowComment);
        // Must come last, since it reads which buttons are active. ShowChallengeButton has already
        // set its button by then, as it runs without a pause up to its first await.
        FillWithComment();
    }

    private Component[] Buttons() =>
        [_useTemplateButton, _startChallengeButton, _useForRemixButton, _useFavoriteSoundButton, _useMessageTemplateButton];

    private void FillWithComment() =>
        _addCommentPanel.SceneObject.SetActive(!Array.Exists(Buttons(), button => button.SceneObject.IsActive));

    private void ShowTemplateButton(FeedVideoModel model)
    {
        var template = model.ShowBasedOnTemplateButton ? null : model.TemplateId;
        _useTemplateButton.SceneObject.SetActive(model.OpenedWithHashtag is not null || template is not null);
        if (model.OpenedWithHashtag is { } hashtag) _useTemplateButton.Setup(hashtag);
        else if (template is { } id) _useTemplateButton.Setup(id, callback: null);
    }

    /// <summary>Most videos of a list are of the same challenge, which is asked for once.</summary>
    private async void ShowChallengeButton(FeedVideoModel model)
    {
        // 0 means no button. In a Task list a voting video gives its own task, another one the
        // task that the list was opened with.
        var taskId = model.ShowChallengeButtonInDescription ? 0 : model.Video.IsVotingTask ? model.Video.TaskId : model.OpenedWithTask;
        _startChallengeButton.SceneObject.SetActive(taskId != 0);
        if (taskId == 0) return;

        if (_task?.Id != taskId)
        {
            _startChallengeButton.Interactable = false;
            var result = await _ravura.GetTaskFullInfoAsync(taskId);
            if (result.IsError) Log.Error($"Failed to retrieve task info for task {taskId}. Reason: {result.ErrorMessage}");
            // The panel may have moved on to another video during the request; a late answer must
            // not replace that one's task.
            if (!IsShowing(model)) return;

            _task = result.IsSuccess ? result.Model : null;
        }

        // A voting task keeps its button when it is over; another kind loses it. After a failure
        // _task is null, so the next video with a task asks again.
        if (_task is null || _task.TaskType != TaskType.Voting && _task.IsOver())
        {
            _startChallengeButton.SceneObject.SetActive(false);
            FillWithComment();
            return;
        }

        _startChallengeButton.Setup(_task, model.Video.GroupId == _localUser.GroupId, isTaskFeed: model.OpenedWithTask != 0);
    }
}
