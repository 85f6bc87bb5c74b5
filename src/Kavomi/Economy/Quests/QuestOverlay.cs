using System.Numerics;
using Engine.Tweens;
using Extensions;
using Modules.QuestManaging;

namespace UIManaging.PopupSystem.Popups.Quests;

/// <summary>What a page with a quest button does while the quests are open: it dims, and its top controls make way.</summary>
public sealed class QuestOverlay : Component
{
    private const float RAYCAST_TARGET_ALPHA = 0.5f;
    private const double SECONDS = 0.4;
    private const float SLIDE_WAY = 360;

    [Expected] private QuestButton _questButton = null!;
    [Expected] private Image _raycastBlocker = null!;
    [Optional] private List<RectTransform> _slidingParts = [];

    [Inject] private IQuestManager _questManager = null!;

    private float _shift;
    private bool _keepsBlocking;

    public event Action? Opened;

    /// <summary>The page has the screen again; not raised when it was left meanwhile.</summary>
    public event Action? Closed;

    /// <summary>Dims the page and keeps touches away from it also while the quests are closed.</summary>
    public bool KeepsBlocking
    {
        get => _keepsBlocking;
        set
        {
            _keepsBlocking = value;
            Dim();
        }
    }

    /// <summary>For each display of the page.</summary>
    public void ShowButton(bool isWanted)
    {
        _questButton.SetActive(isWanted);
        if (_questButton.SceneObject.IsActive) RefreshQuests();
    }

    public void RefreshQuests() => _ = _questManager.UpdateQuestData();

    protected override void OnEnabled()
    {
        _questButton.Clicked += Cover;
        _questButton.HidingBegin += Uncover;
    }

    protected override void OnDisabled()
    {
        _questButton.HidingBegin -= Uncover;
        _questButton.Clicked -= Cover;
        MotionRunner.KillAllOf(this);
        if (_raycastBlocker != null) Shift(0);
    }

    private void Cover()
    {
        Opened?.Invoke();
        MoveTo(1);
    }

    private void Uncover()
    {
        if (_questManager.IsComplete) _questButton.Interactable = false;

        MoveTo(0).OnComplete(() =>
        {
            Closed?.Invoke();
            if (_questManager.IsComplete) _questButton.QuestCompleteAnimation();
        });
    }

    private Motion MoveTo(float shift)
    {
        MotionRunner.KillAllOf(this);
        return Tween.To(() => _shift, Shift, shift, SECONDS).With(Ease.InOutQuad).For(this).Play();
    }

    private void Shift(float shift)
    {
        foreach (var part in _slidingParts.Where(part => part != null))
            part.AnchoredPosition += new Vector2(0, (shift - _shift) * SLIDE_WAY);
        _shift = shift;
        Dim();
    }

    private void Dim()
    {
        var shade = _keepsBlocking ? 1 : _shift;
        _raycastBlocker.Color = _raycastBlocker.Color with { A = shade * RAYCAST_TARGET_ALPHA };
        _raycastBlocker.IsTouchTarget = shade > 0;
    }
}
