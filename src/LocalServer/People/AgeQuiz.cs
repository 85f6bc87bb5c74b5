/*
 * Hands out the questions of a world table and checks answers against that same table. Answer
 * saves only a success and replies with Get, so the client learns the outcome from IsAgeConfirmed.
 */
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer;

namespace LocalServer.People;

/// <summary>A few questions that grown-ups can answer. All answers right confirm the caller's age.</summary>
public class AgeQuiz(WorldTables tables, PeopleStore people, Caller caller)
{
    private const string TABLE = "people/age-quiz";

    /// <summary>The questions, without telling which answers are right.</summary>
    public AgeConfirmationQuizResponse Get() => new()
    {
        IsAgeConfirmed = people.Get(caller.Id).IsAgeConfirmed,
        Questions =
        [
            .. tables.All<QuestionInfo>(TABLE).Select(question => new QuestionInfo
            {
                Id = question.Id,
                Text = question.Text,
                Answers = question.Answers.ConvertAll(answer => new AnswerInfo { Id = answer.Id, Text = answer.Text }),
            }),
        ],
    };

    public AgeConfirmationQuizResponse Answer(List<AgeConfirmationAnswer> answers)
    {
        // Each question needs a correct answer among those sent, in whatever order. With three
        // questions, two right answers change nothing.
        var isRight = tables.All<QuestionInfo>(TABLE).All(question =>
            answers.Exists(answer =>
                answer.QuestionId == question.Id && question.Answers.Exists(known => known.Id == answer.AnswerId && known.IsCorrect)));
        // A failed try doesn't take back an age that was confirmed earlier.
        if (isRight) people.Change(caller.Id, me => me.IsAgeConfirmed = true);
        return Get();
    }
}
