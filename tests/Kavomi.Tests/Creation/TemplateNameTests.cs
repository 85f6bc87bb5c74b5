/*
 * Follows a template's name from the edit page to the finished template. Saving on the page checks
 * the name with the backend, and NameUpdatedCallback receives it only when it is accepted; here
 * the callback fills a list that the tests inspect. MakeNameLike supplies numbered names when one
 * is taken. The last two tests enter through VideoTemplateActions instead, which opens the page
 * for a video and then sees to publishing and generating.
 */
using Navigation.Args;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.VideoServer;
using UIManaging.Common;
using UIManaging.Pages.EditTemplate;

namespace Kavomi.Tests.Creation;

public class TemplateNameTests
{
    [Theory]
    [InlineData("roof dance", "")]
    [InlineData("Roof party", "Another template has this name")]
    public void Only_names_of_others_are_taken(string name, string problem)
    {
        var names = new List<string>();
        // The backend calls each name taken. "roof dance" gets through nevertheless, because it
        // differs from the template's present name only in case, while "Roof party" is refused.
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.CheckTemplateName), _ =>
            Task.FromResult(Result<long?>.Error("""{"ErrorCode":"TemplateNameNotUnique","Message":"Another template has this name."}"""))));
        program.Pages.MoveNext(new EditTemplateFeedPageArgs
        {
            TemplateName = "Roof dance", IsVideoPublic = true, OpenForRename = true, NameUpdatedCallback = (_, chosen) => names.Add(chosen),
        });
        program.WaitForPage(PageId.EditTemplateFeed);
        program.Select<EditTemplateFeedPage>();
        World.Current.Scenes.FindComponent<EditTemplateFeedPage>()!.GetComponentInChildren<InputField>()!.Text = name;

        program.Tap("Save");
        program.Rest(0.5f);

        // Without a problem the name is handed on exactly as typed; with one, the callback is not
        // called at all.
        Assert.Equal(problem == "" ? [name] : [], names);
        Assert.True(problem == "" || program.Shows(problem));
    }

    /// <summary>
    /// A title without a number gets 2, and a number at its end is raised by one. A long title
    /// loses whole words until the number fits: "as can be" goes in the third case. Length is
    /// counted in characters as a reader sees them: the last two results both have 25, although the
    /// family emoji alone takes eight UTF-16 units. It must not be cut apart.
    /// </summary>
    [Theory]
    [InlineData("Roof dance", "Roof dance 2")]
    [InlineData("Roof dance 2", "Roof dance 3")]
    [InlineData("A title that is as long as can be", "A title that is as long 2")]
    [InlineData("Dancing with my family👨‍👩‍👧 today", "Dancing with my family👨‍👩‍👧 2")]
    public void A_template_is_offered_the_name_of_the_one_that_it_comes_from_with_a_number(string title, string name) =>
        Assert.Equal(name, TemplateNameValidator.MakeNameLike(title));

    [Fact]
    public void An_offered_name_counts_up_until_it_is_free()
    {
        var names = new List<string>();
        // Only "Roof dance 4" is free, so a single tap on Save has to get past the names that are
        // taken without asking the user. The error body has single quotes here and double ones in
        // the first test; both have to be understood.
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.CheckTemplateName), arguments => Task.FromResult(
            (string)arguments[0]! == "Roof dance 4" ? Result<long?>.Success(null) : Result<long?>.Error("{'ErrorCode':'TemplateNameNotUnique'}"))));
        program.Pages.MoveNext(new EditTemplateFeedPageArgs
        {
            TemplateName = "Roof dance 2", IsVideoPublic = true, IsTemplateCreationUnlocked = true,
            NameUpdatedCallback = (_, name) => names.Add(name),
        });
        program.WaitForPage(PageId.EditTemplateFeed);

        program.Tap("Save");
        program.Rest(0.5f);

        Assert.Equal(["Roof dance 4"], names);
    }

    [Fact]
    public void A_name_that_is_changed_during_its_check_makes_one_template_with_the_newer_name()
    {
        // Each check stays open until the test answers it, which leaves time to change the name in
        // between.
        var checks = new List<TaskCompletionSource<Result<long?>>>();
        var names = new List<string>();
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.CheckTemplateName), _ =>
        {
            checks.Add(new TaskCompletionSource<Result<long?>>());
            return checks[^1].Task;
        }));
        program.Pages.MoveNext(new EditTemplateFeedPageArgs
        {
            TemplateName = "Roof dance", IsVideoPublic = true, IsTemplateCreationUnlocked = true,
            NameUpdatedCallback = (_, name) => names.Add(name),
        });
        program.WaitForPage(PageId.EditTemplateFeed);

        program.Tap("Save");
        program.Select<EditTemplateFeedPage>();
        program.Type("!");
        program.Tap("Save");
        // The second tap came while the first check was running, and must not start another.
        Assert.Single(checks);
        checks[0].SetResult(Result<long?>.Success(null));
        program.Rest(0.5f);
        // The answer was about "Roof dance", but the field now says "Roof dance!". A name that has
        // not been checked itself must not be passed on, so nothing happens until the next Save.
        Assert.Empty(names);

        program.Tap("Save");
        checks[1].SetResult(Result<long?>.Success(null));
        program.Rest(0.5f);
        // Exactly one entry: neither the older name nor a second call for the newer one.
        Assert.Equal(["Roof dance!"], names);
    }

    [Fact]
    public void A_template_that_is_ready_late_takes_nobody_away_from_another_page()
    {
        // Left open until the user has moved on, to imitate a template that takes long to make.
        var template = new TaskCompletionSource<Result<TemplateInfo>>();
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.CheckTemplateName), _ => Task.FromResult(Result<long?>.Success(null)))
            .On(nameof(IRavura.GetVideoAsync), _ => Task.FromResult(new SingleEntityResult<Video>("gone")))
            .On(nameof(IRavura.GenerateTemplate), _ => template.Task));
        // The page from which editing begins, and to which saving returns.
        program.Open(new AppSettingsPageArgs());
        program.Get<VideoTemplateActions>().Edit(new Video
        {
            MainTemplate = new VideoTemplateInfo { Title = "Roof dance" }, TemplateFromVideo = new TemplateFromVideo { AllowFeature = true },
        });
        program.WaitForPage(PageId.EditTemplateFeed);
        program.Rest(0.5f);
        program.Tap("Save");
        program.WaitForPage(PageId.AppSettings);
        // The user goes on to yet another page while the template is still being made.
        program.Open(new PrivacySettingsPageArgs());

        template.SetResult(Result<TemplateInfo>.Success(new TemplateInfo()));
        program.WaitForText("Your template is ready");

        // The notice is all that the late answer may cause; a page change now would tear the user
        // away.
        Assert.False(program.Pages.IsChangingPage);
    }

    [Fact]
    public void A_private_video_becomes_a_template_only_after_it_is_public()
    {
        // Collects one open answer for each request to change the privacy, so that both their
        // number and their timing can be checked.
        var publications = new List<TaskCompletionSource<Result>>();
        // GenerateTemplate gets a task that never ends, because the test only asks whether and
        // when it was called.
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.CheckTemplateName), _ => Task.FromResult(Result<long?>.Success(null)))
            .On(nameof(IRavura.GetVideoAsync), _ => Task.FromResult(new SingleEntityResult<Video>("gone")))
            .On(nameof(IRavura.GenerateTemplate), _ => new TaskCompletionSource<Result<TemplateInfo>>().Task)
            .On(nameof(IRavura.ChangePrivacyAsync), _ =>
            {
                publications.Add(new TaskCompletionSource<Result>());
                return publications[^1].Task;
            }));
        program.Open(new AppSettingsPageArgs());
        program.Get<VideoTemplateActions>().Edit(new Video
        {
            Access = VideoAccess.Private, MainTemplate = new VideoTemplateInfo { Title = "Roof dance" },
            TemplateFromVideo = new TemplateFromVideo { AllowFeature = true },
        });
        program.WaitForPage(PageId.EditTemplateFeed);
        program.Rest(0.5f);

        program.Tap("Save");
        program.Rest(0.5f);
        program.Tap("Make public");
        program.WaitForPage(PageId.AppSettings);
        // The page has closed already, but the video is not public yet. Generating now would make
        // a template from a private video.
        Assert.DoesNotContain(nameof(IRavura.GenerateTemplate), program.Backend.Calls);

        // Assert.Single also returns the one element, which is then answered.
        Assert.Single(publications).SetResult(new SuccessResult());
        program.WaitForText("Your video is public now");
        Assert.Contains(nameof(IRavura.GenerateTemplate), program.Backend.Calls);
        // Still one request: starting the template must not publish the video a second time.
        Assert.Single(publications);
    }
}
