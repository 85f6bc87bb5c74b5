/*
 * Lets the user describe a saved level and choose how its video goes out, then passes the choices
 * to the callbacks in PublishPageArgs. The checks run in PublishPageBase, which calls back into
 * IsPublishingAllowed, Confirm and HandOver. The form is filled only when the arguments differ
 * from those it was last filled from, so coming back to a surviving page keeps its state. Changes
 * of type and settings go to DraftChoices, while changes of the description go to the level and
 * the server.
 */
using Extensions;
using Models;
using Modules.InputHandling;
using Modules.TempSaves.Manager;
using Navigation.Args;
using Ravura.Results;
using UIManaging.Common.Args.Buttons;
using UIManaging.Common.PageHeader;
using UIManaging.Pages.LevelEditor.Cart;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.PublishPage;

/// <summary>The last step in making a level's video. Rendering and upload are the flow's.</summary>
public sealed class PublishPage : PublishPageBase<PublishPageArgs, LevelVideoPostSettingsPanel>
{
    [Expected] private Button _saveToDraftsButton = null!;
    [Expected] private ShoppingCartPublishManager _shoppingCart = null!;
    [Expected] private LevelVideoPostPreviewPanel[] _previewPanels = [];

    [Inject] private ILevelRavura _ravura = null!;
    [Inject] private IInputManager _inputManager = null!;
    [Inject] private IPublishVideoController _publishVideoController = null!;
    [Inject] private IPublishVideoHelper _publishVideoHelper = null!;
    [Inject] private DraftChoices _draftChoices = null!;
    [Inject] private UnsentVideoMessages _unsentMessages = null!;

    /// <summary>
    /// Null until the first fill, and set as the last step of Fill. While it differs from
    /// OpenPageArgs, KeepChoices does nothing, so events raised by a half-filled form cannot
    /// overwrite the choices kept for the level.
    /// </summary>
    private PublishPageArgs? _filledFrom;

    public override PageId Id => PageId.PublishPage;

    protected override bool IsPublishingAllowed => !_publishVideoController.IsSavingInProgress && !_publishVideoHelper.IsPublishing;

    /// <summary>The page may be made anew on the way back, so its arguments carry what has been chosen.</summary>
    protected override PublishPageArgs BackToPageArgs
    {
        // Reading this writes the current choices into the open arguments and returns that same
        // object. A new page fills itself from them; this one recognises them by _filledFrom and
        // skips the fill.
        get
        {
            (OpenPageArgs.PublishingType, OpenPageArgs.VideoUploadingSettings) = (CurrentPublishingType, ExtractVideoUploadingSettings());
            return OpenPageArgs;
        }
    }

    private Level Level => OpenPageArgs.LevelData;

    protected override void OnCreated()
    {
        base.OnCreated();
        // Buying from the cart enters the same chain of checks as the publish button.
        _shoppingCart.BuyButtonClicked += StartVideoPublishing;
        _saveToDraftsButton.OnClick += () => Leave(OpenPageArgs.OnSaveToDraftsRequested);
        Form.Description.VideoDescriptionUpdated += UpdateLevelDescription;
        Form.TypeSelection.PublishTypeChanged += _ => KeepChoices();
        PostSettingsPanel.Changed += KeepChoices;
        VideoMessageSettingsPanel.Changed += KeepChoices;
    }

    protected override void OnDisplayStart(PublishPageArgs args)
    {
        _inputManager.Enable(false);
        if (_filledFrom != args) Fill(args);
        base.OnDisplayStart(args);
    }

    protected override void OnLeft()
    {
        base.OnLeft();
        // Read after the base has cleaned up the description panel, so RawDescriptionText has to
        // outlast CleanUp.
        UpdateLevelDescription(Form.Description.RawDescriptionText);
        KeepChoices();
        _inputManager.Enable(true);
    }

    protected override void HandOver(VideoUploadingSettings settings) => OpenPageArgs.OnPublishRequested?.Invoke(settings);

    protected override Task<bool> Confirm() => OpenPageArgs.ConfirmPublishing?.Invoke() ?? Task.FromResult(true);

    private void Fill(PublishPageArgs args)
    {
        Form.Header.Init(new PageHeaderArgs(null, new ButtonArgs(null, () => Leave(args.OnMoveBackRequested))));
        // A level with a task, say SchoolTaskId 7, is offered as a post only: the panel then
        // selects the post and hides itself.
        Form.TypeSelection.Init(args.PublishingType, offersMessage: Level.SchoolTaskId is null or 0);
        Form.Description.RawDescriptionText = Level.Description ?? "";
        Form.Description.WasShown |= args.Backed;
        _shoppingCart.Init(Level);
        _saveToDraftsButton.SceneObject.SetActive(!Level.IsVideoMessageBased());
        foreach (var panel in _previewPanels) panel.Initialize(new LevelVideoPostPreviewPanelModel(Preview, Level));

        PostSettingsPanel.Init(Level, args.VideoUploadingSettings, args.OriginalCreator, args.InitialTemplate);
        FillDestinations(args);
        _filledFrom = args;
    }

    /// <summary>
    /// The post panel takes over earlier destinations only if the earlier choice was a post. The
    /// message panel takes them in either case, and falls back to args.ShareDestination when there
    /// are none. After a message to two chats, the message panel shows both and the post panel gets
    /// null.
    /// </summary>
    private void FillDestinations(PublishPageArgs args)
    {
        var earlier = args.VideoUploadingSettings.MessagePublishInfo;
        var chosen = earlier is null ? null : new ShareDestinationData(earlier.ShareDestination);
        var wasPost = args.VideoUploadingSettings.PublishingType == PublishingType.Post;

        PostSettingsPanel.ShareDestinationData = wasPost ? chosen : null;
        VideoMessageSettingsPanel.ShareDestinationData =
            chosen is { HasAny: true } ? chosen : new ShareDestinationData(args.ShareDestination);
        VideoMessageSettingsPanel.Message = earlier?.MessageText ?? "";
    }

    private void Preview() => Leave(() => OpenPageArgs.OnPreviewRequested?.Invoke(Level, ExtractVideoUploadingSettings()));

    /// <summary>At once: the program may end while the options are still open.</summary>
    private void KeepChoices()
    {
        if (_filledFrom == OpenPageArgs) _draftChoices.Keep(Level, ExtractVideoUploadingSettings());
    }

    private void UpdateLevelDescription(string text)
    {
        // Held in a local because the lambdas below may run after OpenPageArgs has changed. The
        // text is set before the request, so isWanted starts out true and turns false once a
        // different description replaces it.
        var level = Level;
        level.Description = text;
        // The program may end before a message is sent. The server is told even when the disk is full.
        Guarded.Run(() =>
        {
            if (_unsentMessages.Holds(level.Id)) _unsentMessages.Keep(level, level.Id);
        });
        _ = Persistently.Ask(() => _ravura.UpdateLevelDescription(level.Id, text), isWanted: () => level.Description == text);
    }
}
