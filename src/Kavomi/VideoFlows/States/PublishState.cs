/*
 * Opens the publish page for the level that the editor holds. Run first settles the publish
 * settings, then asks the server for the owner of a remixed video and for the template, and waits
 * for both before it shows the page. Publishing and preview requests go to PublishStateBase, which
 * stores the settings and renders or leaves; going back and saving to drafts follow this state's
 * own slots.
 */
using Extensions;
using Models;
using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using UIManaging.Pages.PublishPage;

namespace Modules.UserScenarios.Implementation.LevelCreation.States;

public sealed class PublishState(
    PageManager pageManager, ILevelEditor levelManager, IRavura ravura, IMetadataProvider metadata, IPublishVideoPopupManager popups,
    IPublishVideoController controller, AmplitudeManager amplitude, PublicationNote publicationNote, DraftChoices draftChoices,
    LateEntryPrompt lateEntryPrompt)
    : PublishStateBase(popups, controller, amplitude, publicationNote)
{
    /// <summary>The page says nothing of a remixed video or a template about which no answer has come by then.</summary>
    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(3);

    public ITransition? MoveBack { get; set; }
    public ITransition? SaveToDraftsRequested { get; set; }

    public override ScenarioState Type => ScenarioState.Publish;

    public override ITransition[] Transitions => Filled([MoveBack, .. base.Transitions, SaveToDraftsRequested]);

    public override async void Run()
    {
        var (step, level) = (Context.PublishContext, levelManager.GetRequiredLevel());
        // Choices kept for this level win over the settings in the context.
        if (draftChoices.Find(level) is { } chosen) step.VideoPublishSettings = chosen;
        // A video begun from a destination or chat has no PublishInfo yet, so its first visit
        // comes through here. The base class reads PublishInfo without a null check when it stores
        // the settings and renders. Settings that have one are left as they are.
        if (step.VideoPublishSettings.PublishInfo is null)
            step.VideoPublishSettings =
                step.VideoPublishSettings with { PublishInfo = new() { ExternalLinkType = ExternalLinkType.Invalid } };

        // One limit for both requests. Both are started before the first await below, so they
        // share the 3 seconds instead of getting 3 each in turn.
        using var patience = new CancellationTokenSource(PATIENCE);
        // Whoever has recorded all clips anew made no remix.
        var creator = GetOriginalCreatorAsync(level.IsRemix() ? Context.VideoId : null, patience.Token);
        // The video will have that of its clips. A remix or a challenge may have begun with another.
        var templateId = level.Event.Select(ev => ev.TemplateId).FirstOrDefault(id => id > 0);
        // The first positive id among the events counts: ids 0, 57 and 12 give 57.
        var template = GetOriginalTemplateAsync(templateId, patience.Token);
        pageManager.MoveNext(new PublishPageArgs
        {
            OriginalCreator = await creator,
            InitialTemplate = await template,
            LevelData = level,
            Backed = step.WasVisited,
            PublishingType = step.PublishingType,
            VideoUploadingSettings = step.VideoPublishSettings,
            ShareDestination = step.FirstDestination,
            ConfirmPublishing = () => lateEntryPrompt.Confirm(Context.Task),
            OnPublishRequested = OnPublishRequested,
            OnPreviewRequested = OnPreviewRequested,
            OnMoveBackRequested = () => Follow(MoveBack),
            OnSaveToDraftsRequested = () => Follow(SaveToDraftsRequested),
        });
        // Set only after the arguments have read it: the first visit passes false as Backed and
        // later ones true, until PublishContext begins or starts over.
        step.WasVisited = true;
    }

    /// <summary>
    /// Without a video id no request is made. A failure never keeps the page from opening: an error
    /// is logged and gives null, and a result that is neither an error nor a success gives null
    /// without a log.
    /// </summary>
    private async Task<GroupInfo?> GetOriginalCreatorAsync(long? videoId, CancellationToken token)
    {
        if (videoId is null) return null;

        var result = await ravura.GetVideoAsync(videoId.Value, token);
        if (result.IsError)
            Log.Error($"[{nameof(PublishState)}] Failed to get video # id: {videoId}, reason: {result.ErrorMessage}");
        return result.IsSuccess ? result.ResultObject.Owner : null;
    }

    private async Task<TemplateInfo?> GetOriginalTemplateAsync(long? templateId, CancellationToken token)
    {
        // The default template is treated like none at all, so the page gets null and the server
        // is not asked.
        if (templateId is null || templateId == metadata.DefaultTemplateId) return null;

        var result = await ravura.GetEventTemplate(templateId.Value, token);
        return result.ModelOrNull($"[{nameof(PublishState)}] Failed to get template # id: {templateId}, reason: ");
    }
}
