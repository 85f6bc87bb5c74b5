/*
 * Assembles the flow that takes a picked gallery video straight to its publish page. SetupContext
 * copies the starting arguments into the context, the entry transition leads to the publish state,
 * and SetupStates wires that state to its two ways out. The publish state and its upload
 * transition then work on this one context.
 */
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Modules.UserScenarios.Implementation.LevelCreation;
using Navigation.Args;
using Ravura.Models.ClientServer.Chat;

namespace Modules.UserScenarios.Implementation.NonLevelVideoUploading;

public sealed class NonLevelVideoPublishContext : IPublishingContext
{
    public PageId OpenedFromPage { get; set; }
    public ChatInfo? OpenedFromChat { get; set; }
    public PublishContext PublishContext { get; } = new();
}

/// <summary>Publishes a video from the gallery, without any editor.</summary>
public sealed class NonLevelVideoUploadingScenario(Container container)
    : ScenarioBase<NonLevelVideoUploadArgs, NonLevelVideoPublishContext>(container), IUploadGalleryVideoScenario
{
    protected override Task<NonLevelVideoPublishContext> SetupContext()
    {
        var chat = InitialArgs.OpenChatOnComplete;
        var context = new NonLevelVideoPublishContext { OpenedFromPage = InitialArgs.ExecutedFrom, OpenedFromChat = chat };
        // The publish page and the upload both read the video from here, so it has to be set
        // before the first state runs.
        context.PublishContext.NonLevelVideoData = InitialArgs.NonLeveVideoData;
        context.PublishContext.Begin(destination: default, chat);
        return Task.FromResult(context);
    }

    protected override ITransition SetupEntryTransition() => new EmptyTransition(ScenarioState.PublishFromGallery);

    protected override Task<IScenarioState[]> SetupStates()
    {
        var publish = Resolve<PublishNonLevelVideoState>();
        // Going back uses the same exit state as a public post does, but starts no upload.
        publish.OnBack = new EmptyTransition(ScenarioState.PreviousPageExit);
        publish.OnVideoPublishingRequested = Resolve<NonLevelVideoUploadingTransition>();
        // Lists the exits next to the publish state because the upload transition picks its target
        // at run time, from the chat and the chosen access. A target that it can return needs its
        // state in this list.
        return Task.FromResult<IScenarioState[]>(
        [
            publish, Resolve<PreviousPageExitState>(), Resolve<ChatPageExitState>(), Resolve<InboxPageExitState>(),
            Resolve<CrewPageExitState>(), Resolve<ProfileExitState>(),
        ]);
    }
}
