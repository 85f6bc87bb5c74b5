using System.Collections;
using Engine.Avatars;
using Modules.KavomiUMA;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Pages.AvatarSelfiePage;

namespace UIManaging.Pages.OnBoardingPage;

public sealed class OnboardingCharacterResultArgs : PageArgs
{
    public override PageId TargetPage => PageId.OnboardingCharacterResult;

    public required CharacterFullInfo Character { get; init; }

    /// <summary>Without one the character wears its own clothes.</summary>
    public OutfitFullInfo? Outfit { get; init; }

    public Action? OnConfirm { get; init; }

    /// <summary>The user has had time to look.</summary>
    public Action? OnDelayComplete { get; init; }
}

/// <summary>Celebrates a new user's first character.</summary>
public sealed class OnboardingCharacterResultPage : GenericPage<OnboardingCharacterResultArgs>
{
    private const float DELAY_TIME = 3f;

    [Expected] private AvatarDisplayView _avatarDisplayView = null!;
    [Expected] private Button _confirmButton = null!;

    [Inject] private AvatarHelper _avatarHelper = null!;

    public override PageId Id => PageId.OnboardingCharacterResult;

    protected override void OnInit(PageManager pageManager) => _confirmButton.OnClick += () => OpenPageArgs.OnConfirm?.Invoke();

    protected override void OnDisplayStart(OnboardingCharacterResultArgs args)
    {
        _confirmButton.Interactable = false;
        base.OnDisplayStart(args);
        ShowCharacter(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _avatarDisplayView.Close();
        base.OnHidingBegin(onComplete);
    }

    private async void ShowCharacter(OnboardingCharacterResultArgs args)
    {
        try
        {
            if (!await _avatarDisplayView.ShowAsync(() => MakeAvatar(args), args.Character.GenderId)) return;

            _ = StartRoutine(AllowConfirming());
        }
        catch (Exception exception)
        {
            // Nobody is to be kept here by a picture.
            Log.Error($"The new character could not be shown: {exception.Message}");
            if (IsShowing(args)) _confirmButton.Interactable = true;
        }
    }

    private async Task<Avatar> MakeAvatar(OnboardingCharacterResultArgs args)
    {
        var avatar = (await _avatarHelper.PrepareAvatar(args.Character.GenderId))!;
        try
        {
            await _avatarHelper.LoadCharacterToAvatar(avatar, args.Character, args.Outfit);
            return avatar;
        }
        catch
        {
            avatar.SceneObject.Destroy();
            throw;
        }
    }

    private IEnumerator AllowConfirming()
    {
        yield return Wait.Seconds(DELAY_TIME);
        _confirmButton.Interactable = true;
        OpenPageArgs.OnDelayComplete?.Invoke();
    }
}
