namespace Modules.CrashReporting;

/// <summary>A crash or an error on its way to those who can mend it.</summary>
public sealed class CrashReport
{
    public string Message { get; init; } = "";

    /// <summary>Empty for a plain message.</summary>
    public string ExceptionMessage { get; init; } = "";

    public string StackTrace { get; init; } = "";

    public string Environment { get; set; } = "";

    public string? DeviceName { get; set; }
}

/// <summary>Something that happened before a crash.</summary>
public sealed record Breadcrumb(string Message, string Category, IReadOnlyDictionary<string, string>? Data = null);

/// <summary>Whom reports are about.</summary>
public sealed class CrashReportScope
{
    public string? UserId { get; set; }

    public Dictionary<string, string> UserData { get; } = [];
}

public sealed class CrashReportOptions
{
    public bool IsOn { get; init; }

    /// <summary>Looks at each report before it leaves, and drops it by answering null.</summary>
    public Func<CrashReport, CrashReport?>? BeforeSend { get; set; }

    public List<ICrashReportIntegration> Integrations { get; } = [];
}

/// <summary>Adds what it knows to the reports.</summary>
public interface ICrashReportIntegration
{
    void Register(ICrashReportService service);
}

/// <summary>What the program asks of a service that collects crashes.</summary>
public interface ICrashReportService
{
    CrashReportOptions? LoadOptions();

    void Start(CrashReportOptions options);

    void ConfigureScope(Action<CrashReportScope> change);

    void AddBreadcrumb(Breadcrumb breadcrumb);
}
