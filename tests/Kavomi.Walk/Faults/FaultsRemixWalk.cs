/*
 * Plans four deeds: looking at a template, beginning a video from it, looking at a video's remixes
 * and beginning a remix. PlanDeeds first picks the template and the videos from what the server
 * has, reading them through a second device. The actions that pass through a popup check whether
 * it is already open, so that a repeated try carries on from there.
 */
using System.Text.RegularExpressions;
using Navigation.Args;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.Feed.Remix;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>Begins videos from a template and from somebody's video.</summary>
internal sealed partial class FaultsRemixWalk : FaultSearch
{
    private const int SAMPLE_VIDEOS = 36;

    /// <summary>What the editor asks for is tried by the searches that record and edit.</summary>
    [GeneratedRegex("Template/|/template/|Level/|editor-settings|api/character/|/remixes")]
    private static partial Regex WayThere { get; }

    protected override bool Concerns(string kind) => WayThere.IsMatch(kind);

    protected override Deed[] PlanDeeds(User user)
    {
        var videos = new VideoUser(user, OpenOtherDevice(user, "sunny"));
        // Takes the first template for one character, so the server has to have at least one.
        var template = user.Await(videos.Server.GetEventTemplates(1, 0, characterCount: 1)).Models![0];
        // Reads the videos with ids 1 to 36 and keeps those that can be remixed and have a single
        // character, since Cast picks no more than one.
        var remixable = Enumerable.Range(1, SAMPLE_VIDEOS).Select(id => videos.Read(id))
            .Where(video => video is { IsRemixable: true, CharactersCount: 1 }).ToArray();
        // The preparation opens this video to look at its remixes, so it needs at least one. First
        // throws when nothing fits, here and in the next line.
        var remixed = remixable.First(video => video.KPI.Remixes > 0);
        // The video must not be Sunny's, because its owner acts as the creator who deletes or
        // hides it, blocks, or deletes the account during the remix.
        var othersVideo = remixable.First(video => video.GroupId != VideoUser.SUNNY);
        var creator = new Friend(user, othersVideo.Owner.Nickname);
        return
        [
            new Deed("look at a template", () => Open(VideosBasedOnTemplatePageArgs.For(template)), () => user.Sees(template.Title))
            {
                Prepare = ReturnToFeed,
            },
            new Deed("begin from a template", UseTemplate, () => user.Pages!.IsCurrentPage(PageId.LevelEditor))
            {
                Prepare = () =>
                {
                    ReturnToFeed();
                    Open(VideosBasedOnTemplatePageArgs.For(template));
                    user.WaitFor(template.Title);
                },
            },
            new Deed("look at remixes", () => user.Tap(videos.Part(Target.Of<RemixButton>())),
                () => user.Pages!.IsCurrentPage(PageId.PreRemixPage) && user.Sees(Target.Of<VideoListItem>()))
            {
                Prepare = () => videos.Open(remixed.GroupId, remixed.Id),
            },
            new Deed("begin a remix", Remix, () => user.Pages!.IsCurrentPage(PageId.PostRecordEditor))
            {
                IsFoundAgain = () => false,
                Meanwhile = [creator.Deletes(othersVideo.Id), creator.Hides(othersVideo.Id), creator.Blocks, creator.DeletesAccount],
                Prepare = () =>
                {
                    ReturnToFeed();
                    Open(new PreRemixPageArgs(othersVideo));
                    user.WaitFor(Target.Named("StartRemix"));
                },
            },
        ];

        void ReturnToFeed() => new RandomUser(user).ReturnToFeed();

        void Open(PageArgs args)
        {
            // Only the kind of page is compared, not what it shows. The preparations that use this
            // therefore go back to the feed first; otherwise a page left open with another video
            // or template would stay.
            if (!user.Pages!.IsCurrentPage(args.TargetPage)) user.Pages.MoveNext(args);
        }

        void UseTemplate()
        {
            // With the popup open already, only its Use button is left to tap.
            if (!user.Sees(Target.Of<IPSelectionPopup>())) user.Tap<UseTemplateButton>();
            user.Tap("Use");
        }

        void Remix()
        {
            // Once the popup for the characters is open, the remix has been started, and only the
            // casting remains.
            if (!user.Sees(Target.Of<CharacterSelectionPopup>()))
            {
                user.Tap(Target.Named("StartRemix"));
                user.Tap("Use");
            }

            Cast();
        }

        void Cast()
        {
            var slots = user.WaitFor<CharacterSelectionPopup>().SelectedCharacterManager;
            // Rows without data and refused characters don't match.
            var characters = Target.Of<CharacterButton>(row => row.ContextData is { IsRefused: false });
            // A slot filled by an earlier try stays as it is, and the casting is just finished.
            if (!slots.IsComplete) user.Tap(Target.Of<Button>().Inside(characters));
            user.Tap(Target.Named("FinishCasting"));
        }
    }
}
