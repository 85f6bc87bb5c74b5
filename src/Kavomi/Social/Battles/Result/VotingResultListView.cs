using System.Numerics;
using Engine.Tweens;
using Extensions;
using Ravura.Models.ClientServer.Battles;
using UIManaging.Common;

namespace UIManaging.Pages.VotingResult;

/// <summary>One entry of a battle, and its place among the others.</summary>
public sealed record VotingResultModel(BattleResult BattleResult, int Place);

/// <summary>All entrants of a battle, best first.</summary>
public sealed class VotingResultListView : Component
{
    [Expected] private ScrollView _scrollView = null!;
    [Expected] private ViewSpawner _rows = null!;
    [Optional] private float _delay = 1;
    [Optional] private float _duration = 1;
    [Optional] private Ease _ease = Ease.OutCubic;

    private UserVotingResultView[] _views = [];

    public void Initialize(IEnumerable<BattleResult> ranking)
    {
        _scrollView.Position = Vector2.Zero;
        var models = ranking.Select((result, index) => new VotingResultModel(result, index + 1));
        _views = [.. _rows.Spawn<VotingResultModel, UserVotingResultView>(models)];
    }

    public void CleanUp()
    {
        MotionRunner.KillAllOf(_scrollView);
        foreach (var view in _views) view.CleanUp();
        _views = [];
    }

    /// <summary>Brings a row to the middle, once the user has seen the top of the list.</summary>
    public void ScrollTo(BattleResult result)
    {
        if (Array.Find(_views, view => view.ContextData?.BattleResult == result) is not { } row) return;

        LayoutQueue.RebuildAll();
        var goal = _scrollView.CalculateFocusedScrollPosition((RectTransform)row.Transform).Y;
        _scrollView.TweenVerticalScroll(goal, _duration).After(_delay).With(_ease).Play();
    }
}
