/*
 * Looks through its children for known kinds of shared view and gives each one found a sample
 * model, so a template can hold any selection of them and needs no wiring. Nearly everything goes
 * through Each, which does nothing for a kind that is missing. The profile tiles are paired with a
 * list of different samples instead, and the filter buttons are joined to a panel elsewhere in the
 * scene.
 */
using Filtering;
using Models;
using Navigation.Args;
using Ravura.Models.ClientServer;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Common.Args.Buttons;
using UIManaging.Common.InputFields;
using UIManaging.Common.PageHeader;
using UIManaging.Common.Portraits;

namespace Kavomi.Gallery;

/// <summary>Gives sample models to the shared views inside it, whichever they are.</summary>
public sealed class GalleryWidgets : Component
{
    protected override void OnStarted()
    {
        Each<PageHeaderActionView>(header => header.Init(new PageHeaderActionArgs("Drafts", null, new ButtonArgs("Select", null))));
        Each<NicknameView>(name => name.Initialize(new NicknameModel { Nickname = GalleryPeople.NameOf(0), ShowNotificationMark = true }));
        Each<NotificationBadge>(badge => badge.Initialize(new NotificationBadgeModel(3)));
        Each<StarScoreView>(stars => stars.SetRating(3.5f));
        Each<ScrollableSongNamePanel>(song =>
            song.Initialize(new SongTextModel("The Paper Lanterns - Dancing on the roof until the sun comes up")));
        Each<FollowerMembersView>(line => line.Initialize(new FollowerMembersModel
        {
            Members = [.. Enumerable.Range(1, 4).Select(id => new GroupShortInfo { Id = id })],
            FriendsCount = 5,
            FollowersCount = 1,
        }));
        // The type's name serves as the placeholder; one called PhoneNumber would read "Phone
        // number".
        Each<SpecializedInputFieldBase>(field =>
            field.Initialize(new SpecializedInputFieldModel { PlaceHolderText = $"{field.Type}".Replace("Number", " number") }));
        Each<PostTypeSelectionPanel>(panel => panel.Show());
        Each<FilteringButton>(OpenFiltersFrom);
        // Zip stops at the shorter side: with four samples a fifth tile stays unfilled, and with
        // two tiles the last two samples are not shown. The order of the tiles decides which
        // sample each one gets.
        foreach (var (tile, args) in GetComponentsInChildren<ProfileVideoListItem>().Zip(SampleTiles())) tile.Initialize(args);
    }

    /// <summary>
    /// One tile for each state: a finished rating, a rating still open, a battle result with its
    /// score in place of likes, and a draft.
    /// </summary>
    private static BaseLevelItemArgs[] SampleTiles() =>
    [
        new LevelPreviewItemArgs(new Video { LevelId = 1, RatingResult = new RatingResult { IsCompleted = true, Rating = 40 } }, null),
        new LevelPreviewItemArgs(new Video { LevelId = 1, RatingResult = new RatingResult() }, null),
        new LevelPreviewItemArgs(
            new Video { BattleResult = new VotingResult { Place = 3, Score = 4.2f } }, null, showScore: true, showLikes: false),
        new LevelDraftPreviewItemArgs(new Level { CreatedTime = Time.UtcNow, Event = [new Event()] }, null),
    ];

    /// <summary>
    /// The panel isn't among the children, so it is sought in the whole scene, which must contain
    /// one. The button opens it, and is then set active only while the applied setting has any
    /// filter.
    /// </summary>
    private void OpenFiltersFrom(FilteringButton button)
    {
        var panel = SceneObject.Scene.Find<FilteringPanelUI>()!;
        button.AddButtonAction(panel.Show);
        panel.FilteringApplied += setting => button.SetActive(!setting.IsNoFiltersSetted);
    }

    /// <summary>
    /// Hidden views are filled too, so that they have content when something shows them later. A
    /// base class as T also reaches the views derived from it.
    /// </summary>
    private void Each<T>(Action<T> fill) where T : class => Array.ForEach(GetComponentsInChildren<T>(includeInactive: true), fill);
}
