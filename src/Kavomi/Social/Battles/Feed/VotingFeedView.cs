/*
 * Runs the voting on screen, one battle at a time. StartNextVote moves the model on and fills the
 * options, a tap on one of them goes to Vote, and Reveal shows the outcome, waits, and then either
 * starts the next battle or finishes the voting. The model keeps the count and the votes, while
 * the view only reads its position to fill the texts and the progress bar.
 */
using System.Collections;
using Extensions;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.VotingFeed;

/// <summary>Shows one battle after the other. A tap on a video is the vote.</summary>
public sealed class VotingFeedView : BaseContextDataView<IVotingFeedModel>
{
    private const double ANIM_DURATION = 0.5;
    private const float ANIM_SHIFT = 50;
    private const double NEXT_VOTE_DELAY = 1.5;

    /// <summary>In the order in which they stand on the page.</summary>
    [Expected] private VotingOptionView[] _options = [];
    [Expected] private Label _taskNameText = null!;
    [Expected] private Label _progressText = null!;
    [Expected] private Slider _progressBar = null!;
    [Expected] private SceneObject _songSection = null!;
    [Expected] private ScrollableSongNamePanel _songNamePanel = null!;

    /// <summary>
    /// Relies on StartNextVote to clean up the options for which a battle has no video, so that
    /// leftovers of the battle before don't count.
    /// </summary>
    private VotingOptionView[] ShownOptions => Array.FindAll(_options, option => option.IsInitialized);

    protected override void OnCreated()
    {
        foreach (var option in _options) option.Chosen += Vote;
    }

    protected override void OnInitialized()
    {
        _progressBar.MaxValue = ContextData!.MaxIterations;
        StartNextVote();
    }

    protected override void BeforeCleanup()
    {
        // A Reveal may still be waiting, and would go on to the next battle on a view that is
        // being cleaned up.
        StopAllRoutines();
        foreach (var option in ShownOptions) option.CleanUp();
    }

    private void StartNextVote()
    {
        var model = ContextData!;
        model.StartNextVote();
        // Null only when there are no battles at all: the iteration then stays at 0 and the model
        // has logged the error.
        if (model.CurrentBattleData is not { } battle) return;

        _taskNameText.Text = battle.TaskName.Localized();
        // Counts the battles done, not the current one: the first of 3 starts with 0, and Reveal
        // raises it to 1 after the vote.
        _progressText.Text = string.Format(Terms.Current.Get("PROGRESS_FORMAT"), model.CurrentIteration - 1, model.MaxIterations);
        _progressBar.Value = model.CurrentIteration - 1;
        foreach (var (index, option) in _options.Index())
        {
            var video = battle.BattleVideos.ElementAtOrDefault(index);
            option.SetActive(video is not null);
            if (video is not null) option.Initialize(video);
            else if (option.IsInitialized) option.CleanUp();
        }

        // Of the videos shown, the last one gives the song. Last needs at least one video, which
        // holds because LoadBattles drops battles without any.
        ShowSong(new SongTextModel(battle.BattleVideos.Take(_options.Length).Last().VideoModel.Video));
    }

    private void ShowSong(SongTextModel song)
    {
        _songSection.SetActive(song.Text.Length > 0);
        _songNamePanel.Initialize(song);
        _songNamePanel.StartScrolling();
    }

    private void Vote(VotingOptionView chosen)
    {
        // Locked before the vote is counted, because a second tap would add a second vote and the
        // model compares the number of votes with that of battles. Initialize unlocks the options
        // for the next battle.
        foreach (var option in ShownOptions) option.Interactable = false;
        ContextData!.VoteForVideo(chosen.ContextData!.VideoModel.Video.Id);
        StartRoutine(Reveal(chosen));
    }

    private IEnumerator Reveal(VotingOptionView chosen)
    {
        var model = ContextData!;
        _progressText.Text = string.Format(Terms.Current.Get("PROGRESS_FORMAT"), model.CurrentIteration, model.MaxIterations);
        _progressBar.SlideTo(model.CurrentIteration, ANIM_DURATION).With(Engine.Tweens.Ease.InOutCubic).Play();
        var shown = ShownOptions;
        // Two options shift by 50 and -50, three by 50, 0 and -50, and a single one stays where it
        // is.
        foreach (var (index, option) in shown.Index()) option.Reveal(option == chosen, ShiftOf(index, shown.Length));
        yield return Wait.Seconds(NEXT_VOTE_DELAY);

        if (model.CurrentIteration < model.MaxIterations) StartNextVote();
        else model.FinishVoting();
    }

    /// <summary>The options close in on the middle.</summary>
    private static float ShiftOf(int index, int count) => count < 2 ? 0 : (1 - 2f * index / (count - 1)) * ANIM_SHIFT;
}
