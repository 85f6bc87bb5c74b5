using Extensions;
using Modules.CharacterManagement;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.Common;
using UIManaging.Common.Portraits;

namespace UIManaging.Pages.OnBoardingPage;

public sealed class OnBoardingUsernamePageArgs : OnBoardingTextInputPageArgs
{
    public override PageId TargetPage => PageId.OnBoardingUsernamePage;
}

/// <summary>A new user finds a name for his character. He begins with one that the server has made up.</summary>
public sealed class OnBoardingUsernamePage : OnBoardingTextInputPage<OnBoardingUsernamePageArgs>
{
    [Expected] private UsernameInputPanel _usernameInputPanel = null!;
    [Expected] private RawImage _characterThumbnail = null!;

    [Inject] private CharacterManager _characterManager = null!;
    [Inject] private CharacterThumbnailsDownloader _characterThumbnailsDownloader = null!;

    private CancellationTokenSource? _tokenSource;

    public override PageId Id => PageId.OnBoardingUsernamePage;

    protected override void OnInit(PageManager pageManager)
    {
        base.OnInit(pageManager);
        _usernameInputPanel.InputValidated += isValid => ContinueButton.Interactable = isValid;
        _usernameInputPanel.SuggestionTaken += name =>
        {
            CurrentRegistrationInputField.SetText(name);
            OpenPageArgs.OnInputChanged?.Invoke(name);
        };
    }

    protected override void OnDisplayStart(OnBoardingUsernamePageArgs args)
    {
        base.OnDisplayStart(args);
        var name = args.InitialTextFunction?.Invoke() ?? args.InitialText;
        _usernameInputPanel.OnInputChanged(name);
        if (name.Length == 0) _usernameInputPanel.Randomize();
        ShowCharacter();
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _tokenSource.CancelAndDispose();
        _tokenSource = null;
        base.OnHidingBegin(onComplete);
    }

    protected override void OnValueChanged(string value)
    {
        base.OnValueChanged(value);
        _usernameInputPanel.OnInputChanged(value);
    }

    private void ShowCharacter()
    {
        _characterThumbnail.Texture = null;
        _tokenSource.CancelAndDispose();
        _tokenSource = new CancellationTokenSource();
        if (_characterManager.SelectedCharacter is { } character)
        {
            _ = _characterThumbnailsDownloader.GetCharacterThumbnail(
                character, Resolution._128x128, texture => _characterThumbnail.Texture = texture, Log.Error, _tokenSource.Token);
        }
    }
}
