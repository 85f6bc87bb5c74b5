/*
 * Runs OptimisticToggles through generated courses of taps and answers and checks that the heart
 * ends up showing the server's state. MakeCourses writes a course as a string of step characters,
 * and Heart plays both the button and the server: Tap queues a request, Answer settles the oldest
 * one. Nothing waits between steps, so the toggles must settle within the calls.
 */
using Ravura.Results;
using UIManaging.Common;

namespace Kavomi.Tests.UI;

public sealed class OptimisticTogglesTests
{
    private const int MOST_TAPS = 3;
    private const char TAP = 't';
    private const char GRANTED = '+';
    private const char REFUSED = '-';
    private const char LOST_ON_THE_WAY = '<';
    private const char ANSWER_LOST = '>';

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void However_taps_and_answers_follow_each_other_the_heart_shows_what_the_server_has(bool isLiked)
    {
        foreach (var course in MakeCourses())
        {
            var heart = new Heart(isLiked);
            foreach (var step in course) heart.Take(step);

            Assert.Equal((course, heart.IsOnServer), (course, heart.IsShown));
        }
    }

    /// <summary>Up to three taps, each answered in one of four ways, before or after the next ones.</summary>
    private static IEnumerable<string> MakeCourses(string begun = "", int taps = 0, int answers = 0)
    {
        // A course is complete when each tap has its answer. The recursion then goes on, as more
        // taps may follow: t+ is yielded, and so is t+t-.
        if (taps > 0 && taps == answers) yield return begun;
        if (taps < MOST_TAPS)
            foreach (var course in MakeCourses(begun + TAP, taps + 1, answers)) yield return course;
        if (answers == taps) yield break;

        foreach (var answer in new[] { GRANTED, REFUSED, LOST_ON_THE_WAY, ANSWER_LOST })
            foreach (var course in MakeCourses(begun + answer, taps, answers + 1)) yield return course;
    }

    private sealed class Heart(bool isLiked)
    {
        private readonly OptimisticToggles _toggles = new();
        private readonly Queue<(bool IsOn, TaskCompletionSource<Result> Answer)> _sent = [];

        public bool IsShown { get; private set; } = isLiked;

        public bool IsOnServer { get; private set; } = isLiked;

        public void Take(char step)
        {
            if (step == TAP) Tap();
            else Answer(step);
        }

        private void Tap()
        {
            var isOn = IsShown = !IsShown;
            _toggles.Send(
                this, isOn, Send, () => Task.FromResult(Result<bool>.Success(IsOnServer)), answer => answer.Model,
                isOnThere => IsShown = isOnThere);

            Task<Result> Send()
            {
                var answer = new TaskCompletionSource<Result>();
                _sent.Enqueue((isOn, answer));
                return answer.Task;
            }
        }

        private void Answer(char step)
        {
            // Dequeue throws on an empty queue, so a request must have been sent by the time its
            // answer is due.
            var (isOn, answer) = _sent.Dequeue();
            // The server's state changes before SetResult, because continuations may run inside
            // that call and read it. From off, t> leaves the server on while the sender hears of
            // an error.
            if (step is GRANTED or ANSWER_LOST) IsOnServer = isOn;
            answer.SetResult(step switch
            {
                GRANTED => new SuccessResult(),
                REFUSED => new ErrorResult("refused", 400),
                _ => new ErrorResult("no connection"),
            });
        }
    }
}
