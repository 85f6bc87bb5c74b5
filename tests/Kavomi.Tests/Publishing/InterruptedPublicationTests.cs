/*
 * Checks what becomes of publications that were cut short: which are offered again, which are not,
 * and whether a second attempt sends the same as the first. The backend's answers read the fields
 * of the class, so a test can set drafts, published videos and the result of an upload as it goes.
 * Uploads and messages are collected for comparison. StartAnew stands for a new start within the
 * same program, and opening the home page is what brings up the notice.
 */
using Modules.TempSaves.Manager;
using Navigation.Args;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.VideoServer;
using UIManaging.Pages.PublishPage;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Tests.Publishing;

public sealed class InterruptedPublicationTests : IDisposable
{
    private readonly List<DeployNonLevelVideoReq> _uploads = [];
    private readonly List<SendMessageToGroupsModel> _messages = [];
    private readonly OpenedProgram _program;
    /// <summary>
    /// Stays open until a test gives it a result, so an upload can be interrupted on its way. All
    /// uploads of a test are handed this same task.
    /// </summary>
    private TaskCompletionSource<VideoUploadResult> _upload = new();
    private long[] _drafts = [];
    private Video[] _published = [];

    /// <summary>
    /// The lambdas look at the fields when they are called, so values set after the construction
    /// still count.
    /// </summary>
    public InterruptedPublicationTests() => _program = new OpenedProgram(backend => backend
        .On(nameof(IRavura.GetLevelDrafts), _ =>
            Task.FromResult(new ArrayResult<LevelShortInfo>([.. _drafts.Select(id => new LevelShortInfo { Id = id })])))
        .On(nameof(IRavura.GetMyVideoListAsync), _ => Task.FromResult(new EntitiesResult<Video>(_published)))
        .On(nameof(IRavura.UploadNonLevelVideoAsync), args =>
        {
            _uploads.Add((DeployNonLevelVideoReq)args[0]!);
            return _upload.Task;
        })
        .On(nameof(IRavura.GetVideoFileUlr), _ => Task.FromResult(VideoUrlResult.Success("https://videos.example/1")))
        .On(nameof(IRavura.GetVideoAsync), _ => Task.FromResult(new SingleEntityResult<Video>(
            new Video { Id = 9, PublishTypeId = PublishingType.VideoMessage.ToPublishTypeId() })))
        .On(nameof(IRavura.PostMessage), args =>
        {
            _messages.Add((SendMessageToGroupsModel)args[0]!);
            return Task.FromResult<Result>(new SuccessResult());
        }));

    private PublicationNote Note => _program.Get<PublicationNote>();

    /// <summary>
    /// A second note over the same temporary files and backend. It shows what another run of the
    /// program would find there.
    /// </summary>
    private PublicationNote OtherRun => new(_program.Get<TempFileManager>(), _program.Get<IRavura>());

    public void Dispose() => _program.Dispose();

    [Theory]
    [InlineData(new long[] { 4, 7 }, "Your video isn't published yet")]
    [InlineData(new long[] { 4, 5, 7 }, "Your videos aren't published yet")]
    public void Each_video_that_is_still_a_draft_is_told_of(long[] drafts, string text)
    {
        // Videos 4 and 5 were noted, while 7 is a draft that nobody noted and so isn't counted.
        // Drafts 4 and 7 leave one video and the singular; 4, 5 and 7 leave two and the plural.
        _drafts = drafts;
        Note.Add(new(4));
        Note.Add(new(5));
        StartAnew();

        ShowHomePage();

        _program.WaitForText(text);
        // Having been told of once, the videos are no longer noted.
        Assert.Empty(Note.Interrupted);
    }

    [Fact]
    public void A_film_for_a_friend_is_sent_again_with_all_that_was_chosen_for_it()
    {
        var info = new PublishInfo { Access = VideoAccess.Private, DescriptionText = "Hello" };
        var message = new MessagePublishInfo { MessageText = "Look", ShareDestination = new([new ChatShortInfo { Id = 4 }], null) };
        // This upload gets no answer for now, so it is still open when the program starts anew.
        _program.Get<GalleryVideoUpload>().Start(new("film.mp4", 2, AllowComment: true), new(PublishingType.VideoMessage, info, message));
        ShowHomePage();
        _program.Rest(1);
        Assert.False(_program.Shows("Your message could not be sent")); // it is on its way

        StartAnew();
        ShowHomePage();
        _program.WaitForText("Your message could not be sent");
        _program.Rest(1);
        World.Current.Scenes.FindComponent<DialogDarkPopup>()!.GetComponentsInChildren<Label>().Single(label => label.Text == "Try again")
            .GetComponentInParent<Button>()!.Click(); // the page behind it has one too
        _program.WaitUntil(() => _uploads.Count == 2);
        // Both attempts were handed this task, so the result is there for the first as well as for
        // the second. Even so, a single message is waited for.
        _upload.SetResult(new VideoUploadResult(9));
        _program.WaitUntil(() => _messages.Count == 1);
        _program.Rest(0.5f);

        // Compares the contents of the two requests, so a choice that was lost between the
        // attempts shows up here.
        Assert.Equivalent(_uploads[0], _uploads[1]);
        Assert.Equal((9, "Look", 4), (_messages[0].VideoId, _messages[0].Text, _messages[0].ChatIds!.Single()));
        StartAnew();
        Assert.Empty(Note.Interrupted);
    }

    [Fact]
    public void A_film_that_the_server_has_is_not_offered_again()
    {
        // Replaces the answer from the constructor: the server has taken the film but can't give
        // its address yet. The upload itself still counts as done.
        _program.Backend.On(nameof(IRavura.GetVideoFileUlr), _ => Task.FromResult(VideoUrlResult.Error("not processed yet")));
        _program.Rest(0.1f);
        _program.Get<GalleryVideoUpload>().Start(new("film.mp4", 2, AllowComment: true), new(PublishingType.Post, new PublishInfo(), null));

        _upload.SetResult(new VideoUploadResult(9));
        _program.Rest(0.5f);

        // Asked of another run, which has to rely on what is stored and not on what this program
        // remembers.
        Assert.Empty(OtherRun.Interrupted);
    }

    [Fact]
    public void A_film_for_all_goes_on_after_a_logout_and_is_not_offered_again()
    {
        _program.Rest(0.1f);
        _program.Get<GalleryVideoUpload>().Start(new("film.mp4", 2, AllowComment: true), new(PublishingType.Post, new PublishInfo(), null));

        // The upload is still open here. It goes on by itself, so offering it again would publish
        // the film twice.
        StartAnew();

        Assert.Empty(Note.Interrupted);
    }

    /// <summary>An answer that came too late, or got lost.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void A_film_is_offered_again_only_when_it_is_not_among_the_videos(long difference, bool isOffered)
    {
        // A real file of 4 bytes, as its size is compared with that of the published video. With a
        // difference of 0 the size and description both match and the film counts as published;
        // with 1 the server's video has 5 bytes and the film is offered again.
        var film = Path.Combine(World.Current.Settings.DataFolder, "film.mp4");
        File.WriteAllText(film, "film");
        var choices = new VideoUploadingSettings(PublishingType.Post, new PublishInfo { DescriptionText = "Hello" }, null);
        // Noted by another run, so to this program it is a film left over from before.
        OtherRun.Add(new(LevelId: null, new(film, 2, AllowComment: true), choices));
        _published = [new Video { Id = 9, Size = "film".Length + difference, Description = "Hello" }];

        ShowHomePage();
        _program.Rest(1);

        Assert.Equal(isOffered, _program.Shows("Your video isn't published yet"));
    }

    /// <summary>What is on its way goes on without this program, as far as that can see.</summary>
    private void StartAnew()
    {
        // Both have to forget the user: the helper that publishes and the note of what is on its
        // way.
        _program.Get<PublishVideoHelper>().ClearUserData();
        Note.ClearUserData();
    }

    private void ShowHomePage() => _program.Open(new HomePageArgs());
}
