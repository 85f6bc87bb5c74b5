/*
 * Plans two deeds: choosing a film from the gallery and publishing it. ChooseFile answers the
 * picker with a film made beforehand, and OpenPage builds on it to reach the page for publishing
 * with a description filled in. Publish calls OpenPage again, which does nothing while that page
 * is still open and otherwise goes the whole way anew.
 */
using Modules.UserScenarios.Common;
using Navigation.Args;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.PublishPage.Success;
using UIManaging.PopupSystem;

namespace Kavomi.Walk;

/// <summary>Publishes files of the user's own.</summary>
internal sealed class FaultsUploadWalk : FaultSearch
{
    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(2);

    protected override Deed[] PlanDeeds(User user)
    {
        var (random, publish) = (new RandomUser(user), new PublishUser(user));
        // Made once and chosen in every try; short and small, so that uploading takes little time.
        var film = PublishUser.MakeFilm(Path.Combine(DataFolder, "film.mp4"), seconds: 1, size: "144x256");
        return
        [
            new Deed("choose a file", ChooseFile, IsFileChosen) { Prepare = random.ReturnToFeed },
            new Deed("publish a file", Publish, () => user.Sees(Target.Of<PublishSuccessPopup>()))
            {
                Prepare = OpenPage,
                Count = () => user.Await(user.Get<IRavura>().GetMyVideoListAsync(null, 99, 0)).Models.Count(),
            },
        ];

        bool IsFileChosen() => user.Pages!.IsCurrentPage(PageId.PublishGalleryVideoPage) && user.Sees(PublishUser.PublishButton);

        // As a chat does, from where no studio has to load.
        void ChooseFile()
        {
            // Has to come before the gallery is opened, as the answer is for the next picker.
            user.AnswerNextPicker(film);
            user.Get<IUploadGalleryVideoService>().TryToOpenVideoGallery(
                video => user.Get<IScenarioManager>().ExecuteNonLevelVideoCreationScenario(video));
            user.Tap("Choose a video");
        }

        void OpenPage()
        {
            if (IsFileChosen()) return;

            random.ReturnToFeed();
            // A popup left from an earlier try could cover what is tapped next.
            user.Get<PopupManager>().CloseAllPopups();
            ChooseFile();
            user.WaitForPage(PageId.PublishGalleryVideoPage);
            publish.Describe("Hello");
        }

        void Publish()
        {
            if (user.Get<IPublishVideoHelper>().IsPublishing) return; // "Try again" is at work

            OpenPage();
            user.Tap(PublishUser.PublishButton);
        }
    }

    /// <summary>
    /// Uploads and moderation count with any method, videos only when they are fetched.
    /// </summary>
    protected override bool Concerns(string kind) =>
        kind.Contains("upload") || kind.Contains("moderate") || kind.StartsWith("GET videos/video");
}
