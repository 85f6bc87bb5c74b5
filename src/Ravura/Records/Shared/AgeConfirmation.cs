#nullable disable
namespace Ravura.Models.ClientServer;

/// <summary>How the quiz that confirms the age of a user stands, with its next questions.</summary>
public class AgeConfirmationQuizResponse
{
    public bool IsAgeConfirmed { get; set; }
    public bool IsRunOutOfQuestions { get; set; }
    public List<QuestionInfo> Questions { get; set; } = [];
}

/// <summary>A question of the quiz.</summary>
public class QuestionInfo
{
    public long Id { get; set; }
    public string Text { get; set; }
    public List<AnswerInfo> Answers { get; set; }
}

/// <summary>An answer that can be chosen.</summary>
public class AnswerInfo
{
    public long Id { get; set; }
    public string Text { get; set; }
    public bool IsCorrect { get; set; }
}

/// <summary>The answer that the user chose.</summary>
public class AgeConfirmationAnswer
{
    public long QuestionId { get; set; }
    public long AnswerId { get; set; }
}

/// <summary>Whether the age is confirmed.</summary>
public class AgeConfirmationResult
{
    public bool IsAgeConfirmed { get; set; }
}
