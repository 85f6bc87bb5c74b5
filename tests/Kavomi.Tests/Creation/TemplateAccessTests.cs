/*
 * Checks what happens when a template cannot be fetched. Asked for by itself, it produces a notice
 * that depends on the status; needed only to prepare a draft, it must not stop the preparation.
 */
using Modules.LevelManaging.Editing;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Results;

namespace Kavomi.Tests.Creation;

public class TemplateAccessTests
{
    [Theory]
    [InlineData(403, "This template comes with the premium pass.")]
    [InlineData(404, "Template is unavailable")]
    [InlineData(504, "That didn't work. Check your connection, then try again.")]
    public void A_template_that_does_not_open_says_why(int status, string notice)
    {
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetEventForEventTemplate), _ =>
            Task.FromResult(Result<LevelFullData>.Error($"Status:{status}", status))));

        // The result is dropped, as only the notice matters here.
        _ = program.Get<ITemplateProvider>().GetTemplateEvent(8, isAwaited: true);

        program.WaitForText(notice);
    }

    [Fact]
    public void A_draft_is_prepared_though_the_template_that_it_was_begun_with_is_gone()
    {
        var asked = 0;
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetEventForEventTemplate), _ =>
        {
            asked++;
            return Task.FromResult(Result<LevelFullData>.Error("Status:404", 404));
        }));

        var fetching = program.Get<ITemplatesContainer>().FetchFromServer(8, 9);

        program.WaitUntil(() => fetching.IsCompleted);
        // Templates 8 and 9 are each asked for once, which makes two requests. Although both
        // answers are 404, the task has to succeed, or the draft could not be opened.
        Assert.Equal((true, 2), (fetching.IsCompletedSuccessfully, asked));
    }
}
