using Common;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.ClientServer.Template;
using Ravura.Results;

namespace Kavomi.Tests.Foundation;

public class TemplatesAndTasksTests
{
    [Fact]
    public async Task Lists_hear_the_name_that_the_server_gave_a_template()
    {
        var names = new List<(string, string)>();
        var backend = StandIn<ITemplateService>.Create();
        var service = new TemplateManagingService(backend.Object);
        service.TemplateRenamed += (former, next) => names.Add((former, next));

        backend.On(nameof(ITemplateService.RenameTemplate), _ => Task.FromResult(Result<TemplateInfo>.Error("rude")));
        await service.ChangeTemplateName(new TemplateInfo { Title = "Old" }, "new");
        backend.On(nameof(ITemplateService.RenameTemplate),
            _ => Task.FromResult(Result<TemplateInfo>.Success(new TemplateInfo { Title = "New" })));
        // Of the two renames only this one is reported. The old title comes from the passed
        // template and the new one from the reply, "New", not from the requested "new".
        await service.ChangeTemplateName(new TemplateInfo { Title = "Old" }, "new");

        Assert.Equal([("Old", "New")], names);
    }

    [Fact]
    public async Task A_task_is_asked_for_until_it_came()
    {
        var backend = StandIn<ITasksRavura>.Create();
        var tasks = new UserTaskProvider(backend.Object);

        backend.On(nameof(ITasksRavura.GetTaskFullInfoAsync), _ => Task.FromResult(Result<TaskFullInfo>.Error("no network")));
        Assert.True((await tasks.GetTaskFullInfoAsync(7)).IsError);
        backend.On(nameof(ITasksRavura.GetTaskFullInfoAsync), _ => Task.FromResult(Result<TaskFullInfo>.Success(new TaskFullInfo())));
        await tasks.GetTaskFullInfoAsync(7);
        // The success before this is kept, so even a cancelled token gets the task and the backend
        // stays at two calls.
        var known = await tasks.GetTaskFullInfoAsync(7, new CancellationToken(canceled: true));

        Assert.True(known.IsSuccess);
        Assert.Equal(2, backend.Calls.Count);
    }
}
