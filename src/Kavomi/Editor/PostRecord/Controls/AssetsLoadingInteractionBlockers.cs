/*
 * Keeps a set of targets interactable only while no event loads, no asset changes and no character
 * is being replaced. The base class learns of event loading through level manager events and polls
 * the rest in each late update, then calls RefreshInteractivity when the combined answer differs
 * from the last one. The two subclasses apply that answer to canvas groups or to single controls.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Switches controls off while an event loads or an asset is being changed.</summary>
public abstract class BaseAssetsLoadingInteractionBlocker<T> : Component
{
    [Expected] protected T[] Targets = [];

    [Inject] private PostRecordEditorPageModel _editorPageModel = null!;
    [Inject] private ILevelManager _levelManager = null!;

    private bool _isLoadingEvent;
    /// <summary>
    /// Null until the first late update, which therefore passes on its answer whether it is true or
    /// false.
    /// </summary>
    private bool? _isInteractable;

    private bool IsReplacingCharacter => _editorPageModel.CurrentAssetType == DbModelType.Character && _levelManager.IsReplacingCharacter;

    private bool IsChangingAsset => _levelManager.IsChangingAsset || _levelManager.IsLoadingAssetsOfType(_editorPageModel.CurrentAssetType);

    protected abstract void RefreshInteractivity(bool isInteractable);

    protected override void OnEnabled()
    {
        _levelManager.EventLoadingStarted += OnEventLoadingStarted;
        _levelManager.EventLoadingCompleted += OnEventLoadingEnded;
        _levelManager.AssetUpdateFailed += OnAssetUpdateFailed;
    }

    protected override void OnDisabled()
    {
        _levelManager.AssetUpdateFailed -= OnAssetUpdateFailed;
        _levelManager.EventLoadingCompleted -= OnEventLoadingEnded;
        _levelManager.EventLoadingStarted -= OnEventLoadingStarted;
        // An ending that comes while this is disabled is not heard, so a flag left on would keep
        // the targets blocked after enabling.
        _isLoadingEvent = false;
    }

    protected override void OnLateUpdate()
    {
        var isInteractable = !_isLoadingEvent && !IsChangingAsset && !IsReplacingCharacter;
        if (isInteractable == _isInteractable) return;

        _isInteractable = isInteractable;
        RefreshInteractivity(isInteractable);
    }

    private void OnEventLoadingStarted() => _isLoadingEvent = true;

    private void OnEventLoadingEnded() => _isLoadingEvent = false;

    /// <summary>
    /// A failure also ends the wait, whatever the asset type, so that the targets do not stay off.
    /// </summary>
    private void OnAssetUpdateFailed(DbModelType type) => OnEventLoadingEnded();
}

public sealed class AssetsLoadingCanvasGroupInteractionBlocker : BaseAssetsLoadingInteractionBlocker<CanvasGroup>
{
    protected override void RefreshInteractivity(bool isInteractable) =>
        Array.ForEach(Targets, group => group.Interactable = isInteractable);
}

public sealed class AssetsLoadingSelectableInteractionBlocker : BaseAssetsLoadingInteractionBlocker<Selectable>
{
    protected override void RefreshInteractivity(bool isInteractable) =>
        Array.ForEach(Targets, control => control.Interactable = isInteractable);
}
