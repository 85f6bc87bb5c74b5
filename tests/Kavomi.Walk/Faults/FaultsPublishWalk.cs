using System.Text.RegularExpressions;
using Navigation.Args;
using Navigation.Bar;
using UIManaging.Common;
using UIManaging.Common.InputFields;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.SharingPage;

namespace Kavomi.Walk;

/// <summary>Describes a video, chooses who may see it, and publishes it.</summary>
internal sealed class FaultsPublishWalk : FaultSearch
{
    private const int LONGEST_TEXT = 12;

    private long _latest;
    private int _drafts;

    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(4);

    protected override Deed[] PlanDeeds(User user)
    {
        var (random, publish, editor) = (new RandomUser(user), new PublishUser(user), new PostRecordUser(user));
        return
        [
            new Deed("look for a hashtag", () => SearchFor("Hashtag", "dance"), () => user.Sees(Target.Of<HashtagItemView>()))
            {
                Prepare = Describe,
            },
            new Deed("look for a friend", () => SearchFor("Mention", "rob"), () => user.Sees(Target.Of<SearchUserBaseItemView>()))
            {
                Prepare = Describe,
            },
            new Deed("see whom to send it to", () => user.Tap("Send to"), () => user.Sees(PublishUser.Destination("robin")))
            {
                Prepare = () =>
                {
                    OpenPage();
                    publish.FinishDescription();
                    user.Tap("Options");
                },
            },
            new Deed("publish a video", Publish, () => user.Sees(Target.Of<VideoListItem>(item => item.ContextData?.Video?.Id > _latest)))
            {
                Prepare = () =>
                {
                    OpenPage();
                    publish.Describe("Hello");
                    ChooseOnlyMe();
                    (_latest, _drafts) = (ReadVideos().Max(), CountDrafts());
                },
                Count = () => ReadVideos().Length,
                IsFoundAgain = () => CountDrafts() >= _drafts,
            },
        ];

        void ReturnToFeed()
        {
            new EditorUser(user).GiveUp();
            random.ReturnToFeed();
        }

        long[] ReadVideos() => [.. user.Await(user.Get<IRavura>().GetMyVideoListAsync(null, 99, 0)).Models.Select(video => video.Id)];

        int CountDrafts() => user.Await(user.Get<IRavura>().GetLevelDrafts(99, 0)).Models!.Length;

        void OpenPage()
        {
            ReturnToFeed();
            var recording = new EditorUser(user);
            recording.Open();
            recording.RecordTake();
            editor.OpenFromRecording();
            user.Tap("Next");
            user.WaitForPage(PageId.PublishPage);
        }

        void Describe()
        {
            if (!user.Pages!.IsCurrentPage(PageId.PublishPage) || !user.Sees("Hashtag")) OpenPage();
            user.Erase(LONGEST_TEXT);
        }

        void SearchFor(string button, string text)
        {
            user.Tap(button);
            user.Type(text);
        }

        void ChooseOnlyMe()
        {
            user.Tap("Options");
            user.Tap("Who can watch");
            user.Tap("Only me");
            publish.CloseSettings();
        }

        // After a failure the video is among the drafts.
        void Publish()
        {
            if (!user.Pages!.IsCurrentPage(PageId.PublishPage))
            {
                ReturnToFeed();
                user.Tap<NavBarProfileButton>();
                editor.OpenLatestDraft();
                user.Tap("Next");
                user.WaitForPage(PageId.PublishPage);
                publish.FinishDescription();
                ChooseOnlyMe();
            }

            user.Tap(PublishUser.PublishButton);
        }
    }

    protected override bool Concerns(string kind) =>
        Regex.IsMatch(kind, "hashtag|group/top|moderate|friends|share|chat/my|upload", RegexOptions.IgnoreCase);
}
