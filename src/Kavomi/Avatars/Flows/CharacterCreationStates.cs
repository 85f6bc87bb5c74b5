/*
 * Holds the steps of the character flow, each a state that opens one page and ties the page's
 * callbacks to transitions. Run reads what the page needs from the shared context; a callback
 * stores the user's choice there, if there is one, and then runs a transition. The transitions are
 * assigned from outside and must be set before the page can call back. The states do not refer to
 * each other and meet only through the context and those transitions.
 */
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Services.SelfieAvatar;

namespace Modules.UserScenarios.Implementation.CharacterCreation;

public sealed class RaceSelectionState(PageManager pageManager) : StateBase<ICharacterCreationContext>, IResolvable
{
    /// <summary>
    /// Null until the scenario's setup assigns it. Transitions builds its array on each read, so it
    /// has to be read after that.
    /// </summary>
    public ITransition MoveBack { get; set; } = null!;

    public ITransition MoveNext { get; set; } = null!;

    public override ScenarioState Type => ScenarioState.RaceSelection;

    public override ITransition[] Transitions => [MoveBack, MoveNext];

    public override void Run() => pageManager.MoveNext(new RaceSelectionPageArs
    {
        RaceSelected = OnRaceSelected,
        MoveBackRequested = async () => await MoveBack.Run(),
    });

    /// <summary>
    /// As async void it cannot be awaited, so the page has no way to catch an exception from the
    /// transition.
    /// </summary>
    private async void OnRaceSelected(Race race)
    {
        // Stored before the move, because the style page takes the race from the context when it
        // opens.
        Context.Race = race;
        await MoveNext.Run();
    }
}

public sealed class CharacterStyleSelectionState(PageManager pageManager) : StateBase<ICharacterCreationContext>, IResolvable
{
    public ITransition MoveBack { get; set; } = null!;

    public ITransition StyleSelectedTransition { get; set; } = null!;

    public ITransition SelfieSelectedTransition { get; set; } = null!;

    public override ScenarioState Type => ScenarioState.CombinedStyleSelection;

    public override ITransition[] Transitions => [MoveBack, StyleSelectedTransition, SelfieSelectedTransition];

    /// <summary>
    /// On a return to this page the context brings back the former gender, style and mode.
    /// </summary>
    public override void Run() => pageManager.MoveNext(new CharacterStyleSelectionArgs
    {
        Race = Context.Race,
        SelectedGender = Context.Gender,
        SelectedStyle = Context.Style?.Id,
        SelectedCreateMode = Context.SelectedCreateMode,
        OnPageDispayed = Context.OnDisplayed,
        OnBackButtonClicked = (style, gender) => Leave(MoveBack, CreateMode.Preset, style, gender),
        OnStyleSelected = (style, gender) => Leave(StyleSelectedTransition, CreateMode.Preset, style, gender),
        OnSelfieButtonClicked = gender => Leave(SelfieSelectedTransition, CreateMode.Selfie, Context.Style, gender),
    });

    /// <summary>
    /// Common way out for the three callbacks. Going back stores the choice too, so a later visit
    /// can show it; the selfie button passes on the style already in the context, as its callback
    /// brings only a gender.
    /// </summary>
    private async void Leave(ITransition way, CreateMode mode, CharacterInfo? style, Gender? gender)
    {
        (Context.SelectedCreateMode, Context.Style, Context.Gender) = (mode, style, gender);
        await way.Run();
    }
}

public sealed class TakingSelfieState(PageManager pageManager) : StateBase<ICharacterCreationContext>, IResolvable
{
    public ITransition MoveBack { get; set; } = null!;

    public ITransition OnSelfieCapturedTransition { get; set; } = null!;

    public override ScenarioState Type => ScenarioState.TakingSelfie;

    public override ITransition[] Transitions => [MoveBack, OnSelfieCapturedTransition];

    public override void Run() => pageManager.MoveNext(new AvatarSelfieArgs
    {
        Gender = Context.Gender,
        BackButtonClicked = async () => await MoveBack.Run(),
        OnSelfieTaken = OnSelfieCaptured,
    });

    private async void OnSelfieCaptured(JSONSelfie jsonSelfie)
    {
        // The preview unwraps this value, so it must be set before the transition runs.
        Context.JsonSelfie = jsonSelfie;
        await OnSelfieCapturedTransition.Run();
    }
}

public sealed class AvatarPreviewState(PageManager pageManager) : StateBase<ICharacterCreationContext>, IResolvable
{
    public ITransition MoveBack { get; set; } = null!;

    public ITransition MoveNext { get; set; } = null!;

    public override ScenarioState Type => ScenarioState.AvatarPreview;

    public override ITransition[] Transitions => [MoveBack, MoveNext];

    /// <summary>
    /// Needs a selfie in the context: Value throws InvalidOperationException when there is none.
    /// </summary>
    public override void Run() => pageManager.MoveNext(new AvatarPreviewArgs
    {
        Json = Context.JsonSelfie!.Value,
        Gender = Context.Gender,
        OnBackButtonClicked = async () => await MoveBack.Run(),
        OnCharacterConfirmed = OnCharacterConfirmed,
    });

    /// <summary>
    /// Marks the character as new, because the editor takes both from the context.
    /// </summary>
    private async void OnCharacterConfirmed(CharacterFullInfo character)
    {
        (Context.Character, Context.IsNewCharacter) = (character, true);
        await MoveNext.Run();
    }
}

/// <summary>The editor saves the character itself before it hands back.</summary>
public sealed class CharacterEditorState(
    IMetadataProvider metadataProvider, PageManagerHelper pageManagerHelper, AppCacheForceResetHelper cacheResetHelper)
    : StateBase<ICharacterCreationContext>, IResolvable
{
    public ITransition MoveBack { get; set; } = null!;

    public ITransition MoveNext { get; set; } = null!;

    public override ScenarioState Type => ScenarioState.CharacterEditor;

    public override ITransition[] Transitions => [MoveBack, MoveNext];

    /// <summary>
    /// A category already in the context wins; otherwise the first wardrobe category of the start
    /// pack is used, and First throws if there are none.
    /// </summary>
    public override void Run() => pageManagerHelper.MoveToUmaEditor(new UmaEditorArgs
    {
        IsNewCharacter = Context.IsNewCharacter,
        Gender = Context.Gender,
        Style = Context.Style,
        Character = Context.Character,
        CategoryTypeId = Context.CategoryTypeId ?? metadataProvider.MetadataStartPack!.WardrobeCategoryTypes.First().Id,
        ThemeCollectionId = Context.ThemeCollectionId,
        ConfirmActionType = CharacterEditorConfirmActionType.SaveCharacter,
        BackButtonAction = async () => await MoveBack.Run(),
        ConfirmButtonAction = async () => await MoveNext.Run(),
        LoadingCancellationRequested = OnCancelledLoading,
    });

    /// <summary>
    /// Treats an abandoned load as going back, once the loadings are cancelled and the cache is
    /// cleared.
    /// </summary>
    private async void OnCancelledLoading()
    {
        cacheResetHelper.CancelAllLoadings();
        cacheResetHelper.ClearCache();
        await MoveBack.Run();
    }
}
