/*
 * Ends a level flow by leading the user to a chat or into another scenario. The chat state only
 * tells its base which chat and message info to use. The other two look up the universe by the
 * race in the character selection and hand it, with the share destination and the chat, to a
 * delegate in Context; where that is null, nothing is started.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.LevelCreation;
using Modules.UserScenarios.Implementation.NonLevelVideoUploading;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Chat;

namespace Modules.UserScenarios.Implementation.Common;

public sealed class ChatPageExitState(PageManager pageManager, IRavura ravura)
    : ChatPageExitStateBase<IPublishingContext>(pageManager, ravura)
{
    protected override ChatInfo? ChatRequestedToOpenOnFinish => Context.OpenedFromChat;

    protected override MessagePublishInfo? MessagePublishInfo => Context.PublishContext.VideoPublishSettings.MessagePublishInfo;
}

/// <summary>Hands the user over from a video message to a new level.</summary>
public sealed class ExitToCreationNewLevelScenarioState(IMetadataProvider metadata)
    : ExitStateBase<ILevelCreationScenarioContext>, IResolvable
{
    public override ScenarioState Type => ScenarioState.ExitToLevelCreation;

    public override void Run()
    {
        // The start pack must be loaded and a race chosen before this state runs.
        var universe = metadata.MetadataStartPack!.GetUniverseByRaceId(Context.CharacterSelection.Race!.Id)!;
        Context.ExecuteLevelCreationScenario?.Invoke(new(Context.PublishContext.ShareDestination, Context.OpenedFromChat, universe));
    }
}

/// <summary>Hands the user over from a level without takes to a video message.</summary>
public sealed class ExitToVideoMessageScenarioState(IMetadataProvider metadata, GivenUpDraft givenUpDraft)
    : ExitStateBase<ILevelCreationScenarioContext>, IResolvable
{
    public override ScenarioState Type => ScenarioState.ExitToVideoMessageCreation;

    public override void Run()
    {
        // The level is given up before the other scenario starts, while History is still that of
        // this flow. The destination passed on is the latest choice, not the one the video was
        // begun with.
        givenUpDraft.TakeBack(Context.History);
        var universe = metadata.MetadataStartPack!.GetUniverseByRaceId(Context.CharacterSelection.Race!.Id)!;
        Context.ExecuteVideoMessageCreationScenario?.Invoke(new(Context.PublishContext.ShareDestination, Context.OpenedFromChat, universe));
    }
}
