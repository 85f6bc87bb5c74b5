using Ravura.Models.ClientServer.Tasks;

namespace Extensions;

public static class TaskFullInfoExtensions
{
    /// <summary>It takes no entries any more.</summary>
    public static bool IsOver(this TaskFullInfo task) => task.Deadline <= Time.UtcNow;
}
