using Navigation.Args;

namespace Kavomi.Walk;

/// <summary>This half ends the program again and again. Each start shows what has become of the deed in which the last visit has ended.</summary>
internal abstract partial class FaultSearch
{
    /// <summary>Of one deed. A published video takes some ten changes.</summary>
    private const int MOST_ENDINGS = 16;

    private const int BOTH_WAYS = 4;

    /// <summary>Where a visit begins that goes on over the data of the last one.</summary>
    protected virtual void WaitForStart(User user)
    {
        user.WaitForPage(PageId.Feed);
        user.WaitForData();
    }

    private void CloseWindows(string[]? only)
    {
        foreach (var deed in UndisturbedDeeds.Where(deed => deed is not { Count: null, IsFoundAgain: null }))
        {
            if (only is null || only.Any($"{deed.Name}: {WindowClose.NAME}".Contains)) CloseWindow(deed.Name, isStored: deed.Count is not null);
        }
    }

    /// <param name="isStored">By the server. Else it is kept from the moment in which it is done.</param>
    private void CloseWindow(string name, bool isStored)
    {
        var (ending, tries, isOver) = (isStored ? 0 : BOTH_WAYS / 2, 0, false);
        WindowClose? last = null;
        while (!isOver && ending < MOST_ENDINGS)
        {
            _line.Decide = null; // also what the last visit has left on its way
            try
            {
                if (last is null) OpenAnew(GoOn);
                else Visit(ReturnAndGoOn, SMALL_WINDOW);
            }
            catch (TimeoutException exception)
            {
                Console.WriteLine($"{name}: on to the next: {exception.Message}");
                last = null;
            }
        }

        void ReturnAndGoOn(User user)
        {
            WaitForStart(user);
            GoOn(user);
        }

        void GoOn(User user)
        {
            user.FramesInASecond = FRAMES_IN_A_SECOND;
            user.ExpectErrors("");
            user.Patience = TimeToFinish;
            var deed = PlanDeeds(user).Single(deed => deed.Name == name);
            if (last is not null)
            {
                var fault = last.FindFault(user, deed) ?? user.Errors.FirstOrDefault(Slip.IsMatch);
                Tell(user, $"{name}: {last}", fault);
                isOver = last.CameTooLate && ending >= BOTH_WAYS;
                if (fault is not null || tries == deed.Times) (last, tries) = (null, 0);
                if (isOver || last is null) return;
            }

            // Both ways where it matters most, and then in turn.
            last = new WindowClose(_line, answers: ending < BOTH_WAYS ? ending / 2 : ending - BOTH_WAYS / 2, isKilled: ending % 2 == 0);
            (ending, tries) = (ending + 1, tries + 1);
            last.End(user, deed);
        }
    }
}
