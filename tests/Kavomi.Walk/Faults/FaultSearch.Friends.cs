/*
 * Tries each deed together with each thing that others may do meanwhile, in a fresh visit for each
 * moment. The moment is a number of answered changes, from 0, before the deed begins, up to 3. The
 * rounds for one pair end early once the interference comes too late.
 */
namespace Kavomi.Walk;

/// <summary>This half has others take away what a deed uses.</summary>
internal abstract partial class FaultSearch
{
    /// <summary>Before the deed, and between its first changes.</summary>
    private const int MOST_MOMENTS = 4;

    private void LetOthersAct(string[]? only)
    {
        // Includes deeds with Times 0, which UndisturbedDeeds leaves out.
        foreach (var deed in _deeds)
        {
            foreach (var meanwhile in deed.Meanwhile.Select(meanwhile => meanwhile.Name))
            {
                var name = $"{deed.Name}: {Friend.NAME}: {meanwhile}";
                if (only is null || only.Any(name.Contains)) LetActInEachMoment(name, deed.Name, meanwhile);
            }
        }
    }

    private void LetActInEachMoment(string name, string deedName, string meanwhileName)
    {
        var (answers, isOver) = (0, false);
        for (; !isOver && answers < MOST_MOMENTS; answers++)
        {
            _line.Decide = null;
            try
            {
                OpenAnew(Try);
            }
            catch (TimeoutException exception)
            {
                // A visit that times out uses up its moment, and the loop goes on with the next.
                Console.WriteLine($"{name}: on to the next: {exception.Message}");
            }
        }

        void Try(User user)
        {
            user.FramesInASecond = FRAMES_IN_A_SECOND;
            user.ExpectErrors("");
            user.Patience = TimeToFinish;
            // Deeds are bound to the user of their visit, so this one is planned anew and found by
            // its name, which has to be unique.
            var deed = PlanDeeds(user).Single(deed => deed.Name == deedName);
            var interference = new Interference(user, _line, deed, deed.Meanwhile.Single(each => each.Name == meanwhileName), answers);
            var fault = interference.FindFault() ?? user.Errors.FirstOrDefault(Slip.IsMatch);
            isOver = interference.CameTooLate;
            // A round that came too late tested nothing, so it isn't told.
            if (!isOver) Tell(user, $"{name} {(answers == 0 ? "before it begins" : $"at the answer to change {answers}")}", fault);
        }
    }
}
