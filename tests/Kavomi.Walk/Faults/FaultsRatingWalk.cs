/*
 * Plans two deeds: rating four videos, and claiming the 25 coins for it. MakeLevel saves a new
 * level made from the event template with id 1 and keeps its id in _level, and Rate opens the
 * rating page for that level. The second deed does both in its preparation, so that only the tap
 * on Claim is left to the deed itself.
 */
using Navigation.Args;
using Ravura.Models.Common;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.RatingFeed;

namespace Kavomi.Walk;

/// <summary>Rates videos of others, as after publishing, and takes the coins for it.</summary>
internal sealed class FaultsRatingWalk : FaultSearch
{
    private const int COINS = 25;
    private const int VIDEOS = 4;

    private long _level;
    private int _coins;

    protected override bool Concerns(string kind) => kind.Contains("rat");

    protected override Deed[] PlanDeeds(User user)
    {
        var me = user.Get<LocalUserDataHolder>();
        return
        [
            new Deed("rate videos", Rate, () => user.Sees("All rated!")) { Prepare = MakeLevel },
            new Deed("take the coins for it", () => user.Tap("Claim"), () => me.UserBalance.SoftCurrencyAmount == _coins + COINS)
            {
                Prepare = () =>
                {
                    // The order matters: Rate needs the id of the level just saved, and the coins
                    // have to be read before Claim is tapped. With 100 coins here, the deed's
                    // check passes at 125.
                    MakeLevel();
                    Rate();
                    user.WaitFor("All rated!");
                    _coins = user.Coins;
                },
                Count = () => user.Coins,
                Growth = COINS,
                IsFoundAgain = () => false,
            },
        ];

        // Each of the user's videos lets him rate once.
        void MakeLevel()
        {
            new RandomUser(user).ReturnToFeed();
            var ravura = user.Get<IRavura>();
            var level = user.Await(ravura.GetEventForEventTemplate(1)).Model.Level;
            var picture = Path.Combine(DataFolder, "first-picture.jpg");
            // The thumbnail only needs a file at this path, so an empty one is written.
            File.WriteAllText(picture, "");
            // These ids came with the template's level and are set to zero before saving; the
            // level's new id is read from the answer to the save.
            level.Id = level.Event[0].Id = level.Event[0].CameraController.CameraAnimation.Id = 0;
            var thumbnail = new Ravura.Models.Common.FileInfo(picture, FileType.Thumbnail, FileExtension.Jpg);
            thumbnail.Resolution = Resolution._128x128;
            level.Event[0].Files = [thumbnail];
            var saved = user.Await(ravura.SaveLevel(level));
            Expect(saved.IsSuccess, $"a level: {saved.ErrorMessage}");
            _level = saved.Model.Level.Id;
        }

        bool HasBegun() => user.Sees($"0 of {VIDEOS}");

        // The text alone doesn't tell whether it can be tapped, so its label is looked for among
        // the free buttons.
        bool CanStart() => Reach.FindFreeButtons().Any(button => button.GetComponentInChildren<Label>()?.ShownText == "Start rating");

        void Rate()
        {
            // On a repeated try the page may be open already, and the rating goes on there.
            if (!user.Pages!.IsCurrentPage(PageId.RatingFeed))
            {
                user.Pages.MoveNext(new RatingFeedPageArgs
                {
                    LevelData = new Models.Level { Id = _level },
                    MoveNextRequested = user.Pages.MoveBack,
                    SkipRatingRequested = user.Pages.MoveBack,
                });
            }

            // It begins by itself when the videos have come late.
            user.WaitUntil(() => HasBegun() || user.Sees("Start rating") && CanStart(), "the start");
            if (!HasBegun()) user.Tap("Start rating");
            for (var index = 0; index < VIDEOS; index++)
            {
                // The counter shows that the rating before has been taken in: the taps come at "0
                // of 4", "1 of 4", "2 of 4" and "3 of 4".
                user.WaitFor($"{index} of {VIDEOS}");
                user.Tap<VideoRatingToggle>(star => star.Transform.SiblingIndex == 1);
            }
        }
    }
}
