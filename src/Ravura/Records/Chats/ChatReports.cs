#nullable disable
namespace Ravura.Models.ClientServer.Chat;

/// <summary>A reason for which messages can be reported.</summary>
public class ReportReason
{
    public long Id { get; set; }
    public string Name { get; set; }
}

/// <summary>Reports a message.</summary>
public class ReportMessageModel
{
    public long ChatMessageId { get; set; }
    public long ReasonId { get; set; }
    public string ReportText { get; set; }
}

/// <summary>The report of a message, as the server keeps it.</summary>
public class MessageReport
{
    public long Id { get; set; }
    public long ChatMessageId { get; set; }
    public long GroupId { get; set; }
    public long ReasonId { get; set; }
    public string ReportText { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime? ClosedTime { get; set; }
    public bool HideMessage { get; set; }
}
