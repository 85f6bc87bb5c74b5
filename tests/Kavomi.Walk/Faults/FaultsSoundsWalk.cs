/*
 * Plans deeds around one sound, the first that a certain video uses, and around the saved sounds
 * and a hashtag. ShowSound leads from the feed over the video to the page of the sound and sets
 * the bookmark as the next deed needs it, so keeping starts from a sound not kept and dropping
 * from a kept one. What is done is read from the screen or the player, while the count of kept
 * sounds comes from the server, asked through a second device.
 */
using Modules.LevelManaging.Assets;
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.MusicSelection;

namespace Kavomi.Walk;

/// <summary>Follows the song line and hashtags to other videos, listens, and keeps sounds.</summary>
internal sealed class FaultsSoundsWalk : FaultSearch
{
    private const long CREATOR = 4;
    private const long VIDEO = 1;
    /// <summary>
    /// The most kept sounds that CountKept asks for. Were there more, keeping one would not change
    /// the count.
    /// </summary>
    private const int ALL = 200;

    protected override Deed[] PlanDeeds(User user)
    {
        var videos = new VideoUser(user, OpenOtherDevice(user, "sunny"));
        // The most used of the first twenty, as the deed is done only when videos are listed: of
        // 3, 7 and 5 uses, the one with 7 is taken. There has to be at least one hashtag.
        var hashtag = user.Await(videos.Server.GetHashtags(null, 0, 20)).Models!.MaxBy(hashtag => hashtag.UsageCount)!;
        return
        [
            new Deed("look at a sound", OpenSound,
                () => user.Pages!.IsCurrentPage(PageId.VideosBasedOnSound) && user.Sees(Target.Of<VideoListItem>()))
            {
                Prepare = () =>
                {
                    new RandomUser(user).ReturnToFeed();
                    videos.Open(CREATOR, VIDEO);
                },
            },
            new Deed("listen to it", () => user.Tap(Target.Named("Play")),
                () => user.Get<AudioSourceManager>().SongPreviewAudioSource.IsPlaying)
            {
                Prepare = () => ShowSound(isKept: null),
            },
            new Deed("keep it", TapBookmark, () => Bookmark.IsFavorite) { Prepare = () => ShowSound(isKept: false), Count = CountKept },
            new Deed("look at the kept sounds", () => Open(new SavedSoundsPageArgs()), () => user.Sees(Target.Of<SavedSoundItem>()))
            {
                Prepare = () => new RandomUser(user).ReturnToFeed(),
            },
            new Deed("drop it", TapBookmark, () => !Bookmark.IsFavorite)
            {
                Prepare = () => ShowSound(isKept: true),
                Count = CountKept,
                Growth = -1,
            },
            new Deed("look at a hashtag", () => Open(VideosBasedOnHashtagPageArgs.For(hashtag)),
                () => user.Sees("#" + hashtag.Name) && user.Sees(Target.Of<VideoListItem>()))
            {
                Prepare = () => new RandomUser(user).ReturnToFeed(),
            },
        ];

        void Open(PageArgs args)
        {
            // Called again on the right page, it stays there instead of opening the page a second
            // time.
            if (!user.Pages!.IsCurrentPage(args.TargetPage)) user.Pages.MoveNext(args);
        }

        void OpenSound()
        {
            if (!user.Pages!.IsCurrentPage(PageId.VideosBasedOnSound)) user.Tap(videos.Part(Target.Named("SongLine")));
            // The song line leads either to a list of the video's sounds or straight to the page
            // of one. Only the list needs another tap.
            user.WaitUntil(() => user.Sees(Target.Of<UsedSoundItem>()) || user.Pages.IsCurrentPage(PageId.VideosBasedOnSound),
                "the sounds of the video");
            if (user.Sees(Target.Of<UsedSoundItem>())) user.Tap(Target.Of<UsedSoundItem>().At(0)); // a song, which lasts
        }

        void ShowSound(bool? isKept)
        {
            new RandomUser(user).ReturnToFeed();
            videos.Open(CREATOR, VIDEO);
            OpenSound();
            user.WaitForPage(PageId.VideosBasedOnSound);
            // Null means that either state will do, and the bookmark is left alone.
            if (isKept is null || Bookmark.IsFavorite == isKept) return;

            TapBookmark();
            // The icon can change before the change has settled. Waiting for both keeps this
            // request from running into the deed that follows.
            user.WaitUntil(
                () => Bookmark.IsFavorite == isKept && !user.Get<OptimisticToggles>().IsUnsettled(Bookmark.ContextData!.Sound.GetKey()),
                "the bookmark");
            if (user.Sees("OK")) user.Tap("OK");
        }

        void TapBookmark()
        {
            if (user.Sees("OK")) user.Tap("OK"); // what the first one is for
            user.Tap(Bookmark);
        }

        int CountKept() => user.Await(videos.Server.GetFavouriteSoundList(ALL, 0)).Models!.Length;
    }

    /// <summary>
    /// Looked up anew at each use, and throws if no bookmark is on the screen, so the page of the
    /// sound has to be open.
    /// </summary>
    private static FavoriteSoundToggle Bookmark => Target.All<FavoriteSoundToggle>().First();
}
