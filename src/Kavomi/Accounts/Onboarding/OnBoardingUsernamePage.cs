using Modules.CharacterManagement;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.Common;
using UIManaging.Common;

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

    private readonly TextureLoader _thumbnailLoader;

    public OnBoardingUsernamePage() => _thumbnailLoader = new TextureLoader(this, texture => _characterThumbnail.Texture = texture);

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

    protected override void OnDestroyed()
    {
        _thumbnailLoader.Clear();
        base.OnDestroyed();
    }

    protected override void OnValueChanged(string value)
    {
        base.OnValueChanged(value);
        _usernameInputPanel.OnInputChanged(value);
    }

    private void ShowCharacter()
    {
        _thumbnailLoader.Clear();
        if (_characterManager.SelectedCharacter is { } character)
            _thumbnailLoader.Load(token => _characterManager.GetCharacterThumbnail(character, Resolution._128x128, token));
    }
}
