using Ravura.Authorization;

namespace Common.Exceptions;

/// <summary>An error or exception of the log, and who was signed in when it came.</summary>
public readonly record struct ErrorContext(string Condition, string StackTrace, UserProfile? User, LogKind LogType);
