/*
 * Changes who may watch a video, saves one, sends one to the crew, makes templates and deletes
 * videos. The preparations open a fitting video, and the actions work through its sheet of
 * options, opening that only if it is not there yet. Results are read from the screen and, for
 * access, templates and deletion, also from the server through a second device. The fields _access
 * and _name carry what a Prepare has chosen over to the action and its check.
 */
using Navigation.Args;
using Ravura.Models.VideoServer;
using UIManaging.Pages.Feed.Core;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>Says who may watch one's own videos, keeps them on the device, hands them on and deletes them.</summary>
internal sealed class FaultsOwnVideosWalk : FaultSearch
{
    /// <summary>
    /// This and PUBLIC_VIDEO are needed again by other deeds, so deleting passes over both.
    /// </summary>
    private const long VIDEO = 5;
    private const long PUBLIC_VIDEO = 23;
    private const int ALL = 200;

    /// <summary>
    /// How many characters are erased before a template's own name is typed.
    /// </summary>
    private const int LONGEST_TEMPLATE_NAME = 25;

    private int _templates;
    private string _name = "";
    private VideoAccess _access = VideoAccess.Public;

    protected override Deed[] PlanDeeds(User user)
    {
        var videos = new VideoUser(user, OpenOtherDevice(user, "sunny"));

        // Their popups would come once for each video.
        foreach (var video in ReadOwn()) user.Await(videos.Server.ClaimRatedVideoReward(video.Id));
        return
        [
            new Deed("say who may watch", ChangeAccess, () => user.Sees(videos.Part(AccessText).Inside(Target.Of<AccessVideoAttribute>())))
            {
                Prepare = () =>
                {
                    // Picks an access the video does not have now: private becomes friends, and
                    // anything else becomes private. The count therefore starts at 0 and turns 1
                    // when the change has reached the server.
                    _access = videos.Read(VIDEO).Access == VideoAccess.Private ? VideoAccess.ForFriends : VideoAccess.Private;
                    videos.Open(VideoUser.SUNNY, VIDEO);
                },
                Count = () => videos.Read(VIDEO).Access == _access ? 1 : 0,
            },
            new Deed("save to the gallery", () => Choose("Save to gallery"), () => user.Sees("Saved among your videos."))
            {
                Prepare = () => videos.Open(VideoUser.SUNNY, VIDEO),
            },
            new Deed("send to the crew", () => Choose("Send to your crew"), () => user.Sees("Shared to crew"))
            {
                Prepare = () => videos.Open(VideoUser.SUNNY, PUBLIC_VIDEO),
            },
            new Deed("make a template", MakeTemplate, IsTemplateShown)
            {
                Prepare = () =>
                {
                    _name = $"Hello {++_templates}";
                    // First throws if no video is fit for a template, so the content must hold
                    // enough of them for both times.
                    videos.Open(VideoUser.SUNNY, ReadOwn().First(IsOwnIdea).Id);
                },
                Times = 2,
                Count = () => ReadOwn().Count(video => video.GeneratedTemplateId is not null),
            },
            new Deed("delete", Delete, () => videos.ShowsVideo && user.Sees("Video deleted"))
            {
                Prepare = () =>
                {
                    videos.Open(VideoUser.SUNNY, ReadOwn().First(video => video.Id is not (VIDEO or PUBLIC_VIDEO)).Id);
                },
                Times = 2,
                Count = () => ReadOwn().Length, Growth = -1,
            },
        ];

        bool IsTemplateShown() => user.Pages!.IsCurrentPage(PageId.VideosBasedOnTemplatePage) && user.Sees(_name);

        Video[] ReadOwn() => user.Await(videos.Server.GetMyVideoListAsync(null, ALL, 0)).Models!;

        void Choose(string option)
        {
            // An open sheet is used again, so this works both from the video and after a try that
            // stopped halfway.
            if (!user.Sees(OpenSheet)) videos.OpenOptions();
            user.Tap(option);
        }

        void ChangeAccess()
        {
            if (!user.Sees(OpenSheet)) videos.OpenOptions();
            // Only an enabled button is tapped; the choice is then looked for inside the popup,
            // apart from the same words elsewhere.
            user.Tap<PrivacyButton>(button => button.Enabled);
            user.Tap(AccessText.Inside(Target.Of<PrivacyPopup>()));
        }

        void MakeTemplate()
        {
            // If this page is open already, the name has been typed and only saving remains.
            if (!user.Pages!.IsCurrentPage(PageId.EditTemplateFeed))
            {
                Choose("Template");
                // The option leads to one of two places: the page for naming a new template, or
                // the videos of a template made before.
                user.WaitUntil(() => user.Pages!.IsCurrentPage(PageId.EditTemplateFeed) || IsTemplateShown(), "what leads to a template");
                if (IsTemplateShown()) return; // only the answer was lost

                user.Erase(LONGEST_TEMPLATE_NAME);
                user.Type(_name);
            }

            user.Tap(Target.Named("SaveTemplateName"));
        }

        void Delete()
        {
            Choose("Delete video");
            // Looked for inside the popup, so that the question is answered and no other "Delete"
            // is tapped.
            user.Tap(((Target)"Delete").Inside(Target.Of<BasePopup>()));
        }
    }

    /// <summary>
    /// A video that already has a template is left out, so making the second template takes a
    /// different video from the first. VIDEO is left out because its access is being changed.
    /// </summary>
    private static bool IsOwnIdea(Video video) =>
        video is { Access: VideoAccess.Public, GeneratedTemplateId: null, TemplateFromVideo.AllowFeature: true, Id: not VIDEO };

    /// <summary>Not one that is just leaving.</summary>
    private static Target OpenSheet => Target.Of<Sheet>(sheet => sheet.IsOpen && sheet.GetComponent<FeedVideoOptions>() is not null);

    /// <summary>
    /// Follows _access, so the option tapped and the label checked afterwards are the same.
    /// </summary>
    private Target AccessText => _access == VideoAccess.Private ? "Only me" : "Friends";
}
