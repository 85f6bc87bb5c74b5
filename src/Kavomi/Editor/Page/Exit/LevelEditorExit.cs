/*
 * Picks the one handler whose behaviour matches the page's opening arguments and lets it ask the
 * user. Input is switched off first and stays off after the handler returns, because the answer
 * comes later; only ExitCancelled switches it on again.
 */
using Modules.InputHandling;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Asks the user what is to become of his takes when he wants to leave. The scene takes no gestures meanwhile.</summary>
public sealed class LevelEditorExit
{
    private readonly LevelEditorPageModel _pageModel;
    private readonly IInputManager _inputManager;
    private readonly IExitButtonClickHandler[] _clickHandlers;

    public LevelEditorExit(LevelEditorPageModel pageModel, IInputManager inputManager, IExitButtonClickHandler[] clickHandlers)
    {
        (_pageModel, _inputManager, _clickHandlers) = (pageModel, inputManager, clickHandlers);
        pageModel.ExitButtonClicked += Request;
        pageModel.ExitCancelled += () => inputManager.Enable(true);
        pageModel.MoveToPostRecordEditorClicked += () => inputManager.Enable(false);
    }

    public async void Request()
    {
        _inputManager.Enable(false);
        _pageModel.ShowLoadingOverlay("", onLeft: null); // compares on this device
        try
        {
            var behaviour = _pageModel.OpeningPageArgs.ExitButtonBehaviour;
            await _clickHandlers.First(handler => handler.ExitButtonBehaviour == behaviour).HandleClickAsync();
        }
        catch
        {
            // A failure counts as staying, which gives back the input and the exit button; the
            // exception still goes on to the caller's context.
            _pageModel.OnExitCancelled();
            throw;
        }
        finally
        {
            _pageModel.HideLoadingOverlay();
        }
    }
}
