/*
 * Turns key presses into presses of the editor's own buttons, so that a key goes through the same
 * path as a tap. Space, Backspace, Delete and Enter arrive from the input queue; Escape comes
 * through the back button handler, which also serves other screens. Both subscriptions live from
 * OnEnabled to OnDisabled and must be paired.
 */
using Engine.Input;
using Engine.Windowing;
using Modules.InputHandling;
using SDL;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The editor's keys: Space records, Backspace deletes the last take, Enter goes on, and Escape stops a take or leaves.</summary>
public sealed class EditorShortcuts : Component
{
    [Expected] private StopRecordingButton _recordButton = null!;
    [Expected] private DeleteLastEventUIManager _deleteControl = null!;
    [Expected] private OpenPostRecordEditorButton _nextButton = null!;
    [Expected] private LevelEditorExitButton _exitButton = null!;
    [Expected] private InputBlocker _inputBlocker = null!;

    [Inject] private LevelEditorPageModel _pageModel = null!;
    [Inject] private EventRecordingService _recordingService = null!;
    [Inject] private EditingPageLoading _pageLoading = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    /// <summary>
    /// True as soon as one of the three lies over the page: blocked input, the loading screen or a
    /// popup.
    /// </summary>
    private bool IsCovered => _inputBlocker.IsBlocking || _pageLoading.IsActiveAndEnabled || _popupManager.IsPageCovered;

    protected override void OnEnabled()
    {
        InputQueue.Current.KeyPressed += OnKeyPressed;
        _backButtonEventHandler.AddButton(SceneObject, OnBackKey, persistent: true);
    }

    protected override void OnDisabled()
    {
        _backButtonEventHandler.RemoveButton(SceneObject);
        InputQueue.Current.KeyPressed -= OnKeyPressed;
    }

    private void OnKeyPressed(KeyDown key)
    {
        // A held key counts once, and in other editor states the keys do nothing.
        if (key.IsRepeat || IsCovered || _pageModel.EditorState is not (LevelEditorState.Default or LevelEditorState.Recording)) return;

        switch (key.Key)
        {
            case SDL_Keycode.SDLK_SPACE: _recordButton.Toggle(); break;
            case SDL_Keycode.SDLK_BACKSPACE or SDL_Keycode.SDLK_DELETE: _deleteControl.PressShownButton(); break;
            case SDL_Keycode.SDLK_RETURN: _nextButton.MoveForward(); break;
        }
    }

    private void OnBackKey()
    {
        // Stopping a take comes first and ignores IsCovered; only leaving needs an uncovered page.
        if (_recordingService.IsRecording) _recordingService.StopRecording();
        else if (!IsCovered) _exitButton.Press();
    }
}
