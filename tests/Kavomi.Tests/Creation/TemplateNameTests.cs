using Navigation.Args;
using Ravura.Results;
using UIManaging.Pages.EditTemplate;

namespace Kavomi.Tests.Creation;

public class TemplateNameTests
{
    [Fact]
    public void A_name_that_is_saved_again_during_its_check_makes_one_template()
    {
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
        Assert.Equal(2, checks.Count);
        foreach (var check in checks) check.SetResult(Result<long?>.Success(null));
        program.Rest(0.5f);

        Assert.Equal(["Roof dance"], names);
    }
}
