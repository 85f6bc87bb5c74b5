/*
 * Shows the buttons that start a post without a template, and grows or shrinks them together. The
 * page calls PlayAnimation to switch between the two states, and the container and the button
 * animators follow with the same duration. The upload icon and text are dimmed separately, by the
 * user's progress.
 */
using Engine.Tweens;
using Modules.UserScenarios.Common;
using UI.UIAnimators;
using Navigation.Args;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.CreatePostPage;

/// <summary>The ways to begin from nothing. They explain themselves until the user looks through the templates.</summary>
public sealed class CreateButtonWidget : Component
{
    private const float EXPANDED_HEIGHT = 440;

    [Expected] private RectTransform _rectTransform = null!;
    [Expected] private CreatePostPageButtonAnimator[] _buttonAnimators = [];
    [Expected] private UploadGalleryButton _uploadGalleryVideoButton = null!;
    [Expected] private Graphic _uploadIcon = null!;
    [Expected] private Graphic _uploadText = null!;
    [Optional] private Color _uploadDisabledButtonColor = new(1, 1, 1, 0.5f);
    [Optional] private float _animationDuration = 0.3f;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;

    private Motion _expandSequence = null!;
    private bool _isExpanded;

    public void PlayAnimation(bool state, bool instant)
    {
        // Callers may repeat a state; playing it again would restart the motion.
        if (state == _isExpanded) return;

        _isExpanded = state;
        _expandSequence.PlayByState(state, instant);
        foreach (var animator in _buttonAnimators) animator.PlayAnimation(state, instant);
    }

    /// <summary>The lock can open while the user is away.</summary>
    public void ShowUploadLock()
    {
        // The tint belongs to the button, which sets it anew at each tap.
        var alpha = _localUser.LevelingProgress?.AllowVideoToFeed == true ? 1 : _uploadDisabledButtonColor.A;
        _uploadIcon.Color = _uploadIcon.Color with { A = alpha };
        _uploadText.Color = _uploadText.Color with { A = alpha };
    }

    protected override void OnCreated()
    {
        // Built once and played for either state. The height goes to 440 while the width keeps its
        // value from this moment.
        _expandSequence = _rectTransform.SizeTo(_rectTransform.SizeDelta with { Y = EXPANDED_HEIGHT }, _animationDuration)
            .With(Ease.OutQuad);
        // The animators get their duration here, before PlayAnimation uses them.
        foreach (var animator in _buttonAnimators) animator.InitAnimation(_animationDuration);
        _uploadGalleryVideoButton.VideoSelected += video => _scenarioManager.ExecuteNonLevelVideoCreationScenario(video);
    }

    protected override void OnEnabled() => ShowUploadLock();
}
