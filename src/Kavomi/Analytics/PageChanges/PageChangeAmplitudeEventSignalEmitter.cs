/*
 * Turns page switches into page_change events. When a switch begins, the running trackers are
 * cancelled and the one for the new page's type is started. Its TrackingEnded later brings the
 * page arguments and the time, from which the event is built, completed by Describe and emitted. A
 * load that is cancelled reports nothing.
 */
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.UniverseManaging;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.Amplitude;

public sealed class PageChangeAmplitudeEvent : BaseDecoratableAmplitudeEvent
{
    public PageChangeAmplitudeEvent(PageId pageId, long elapsedMs)
    {
        Properties["Page Name"] = pageId.ToString();
        Properties["Loading Time"] = elapsedMs.ToSecondsClamped();
    }

    public override string Name => "page_change";
}

/// <summary>Reports each page that the user opens, how long it took, and for some pages what they showed.</summary>
public sealed class PageChangeAmplitudeEventSignalEmitter(
    SignalBus signalBus, IPageLoadTimeTracker[] trackers, PageManager pageManager, IMetadataProvider metadata, IUniverseManager universes)
    : BaseAmplitudeEventSignalEmitter(signalBus)
{
    public override void Initialize()
    {
        pageManager.PageSwitchingBegan += OnPageSwitchingBegan;
        foreach (var tracker in trackers) tracker.TrackingEnded += OnTrackingEnded;
    }

    public override void Dispose()
    {
        pageManager.PageSwitchingBegan -= OnPageSwitchingBegan;
        foreach (var tracker in trackers) tracker.TrackingEnded -= OnTrackingEnded;
    }

    private void OnPageSwitchingBegan(PageId? previous, PageData next)
    {
        // UmaEditorNew isn't listed, so it is timed by the default tracker although it is reported
        // as UmaEditor.
        var type = next.PageId switch
        {
            PageId.UmaEditor => LoadTimeTrackerType.UmaEditor,
            PageId.LevelEditor => LoadTimeTrackerType.LevelEditor,
            _ => LoadTimeTrackerType.Default,
        };
        // All are cancelled because the page being left may have used a tracker of another type,
        // which the new one wouldn't stop.
        foreach (var tracker in trackers) tracker.CancelTracking();
        // First throws when no tracker has the type, so each LoadTimeTrackerType chosen above
        // needs a bound tracker.
        trackers.First(tracker => tracker.Type == type).BeginTracking(next);
    }

    private void OnTrackingEnded(PageArgs args, long elapsedMs)
    {
        // Merges page variants under one reported name. Describe gets the merged id, so its cases
        // need only that one.
        var pageId = args.TargetPage switch
        {
            PageId.UmaEditorNew => PageId.UmaEditor,
            PageId.CharacterStyleSelection => PageId.GenderSelection,
            var other => other,
        };
        var pageChange = new PageChangeAmplitudeEvent(pageId, elapsedMs);
        foreach (var (key, value) in Describe(pageId, args)) pageChange.AddProperty(key, value!);
        Emit(pageChange);
    }

    /// <summary>
    /// The case for a new character must stand before the general UmaEditor one, which would match
    /// it too. It takes the gender from the arguments and reports no character id.
    /// </summary>
    private (string Key, object? Value)[] Describe(PageId pageId, PageArgs args) => (pageId, args) switch
    {
        (PageId.UserProfile, UserProfileArgs profile) => [("Group ID", profile.GroupId)],
        (PageId.LevelEditor or PageId.VideoMessage, _) => [("Universe", (universes.LastSelectedUniverse ?? FindUniverse(args))?.Name)],
        (PageId.GenderSelection, _) => [("Universe", FindUniverse(args)?.Name)],
        (PageId.UmaEditor, UmaEditorArgs { IsNewCharacter: true } editor) => [("Character ID", null), ("Gender ID", editor.Gender?.Id)],
        (PageId.UmaEditor, UmaEditorArgs editor) => [("Character ID", editor.Character?.Id), ("Gender ID", editor.Character?.GenderId)],
        (PageId.Feed or PageId.GamifiedFeed, BaseFeedArgs feed) => [("Feed Type", feed.Name), ("Feed Tab Name", $"{feed.VideoListType}")],
        _ => [],
    };

    /// <summary>
    /// The first universe is the answer only for other kinds of arguments; a missing race or level
    /// gives null instead.
    /// </summary>
    private Universe? FindUniverse(PageArgs args) => args switch
    {
        CharacterStyleSelectionArgs styles => styles.Race is { } race ? metadata.MetadataStartPack?.GetUniverseByRaceId(race.Id) : null,
        LevelEditorArgs editor => FindUniverse(editor.LevelData),
        VideoMessagePageArgs message => FindUniverse(message.Level),
        _ => metadata.MetadataStartPack?.Universes.FirstOrDefault(),
    };

    /// <summary>
    /// Judges by the first character of the first event; a level without one gives null.
    /// </summary>
    private Universe? FindUniverse(Level? level) =>
        level?.Event?.FirstOrDefault()?.GetFirstCharacterController()?.Character is { } character
        ? metadata.MetadataStartPack?.GetUniverseByGenderId(character.GenderId)
        : null;
}
