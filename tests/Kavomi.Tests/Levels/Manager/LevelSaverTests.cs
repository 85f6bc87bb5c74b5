using Common.RavuraAdapter;
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;

namespace Kavomi.Tests.Levels.Manager;

public sealed class LevelSaverTests : IDisposable
{
    private readonly AppWorld _app = new();
    private readonly List<long?> _sent = [];
    private readonly LevelSaver _saver;

    /// <summary>
    /// Completed from the start, so outfit saves answer without delay unless a test puts a pending
    /// task here.
    /// </summary>
    private Task _line = Task.CompletedTask;
    private bool _isLevelTaken = true;
    private bool _hasLoggedOut;
    private int _savedOutfits;
    /// <summary>
    /// Counts successes and failures alike, so a test can wait for the end of a save whatever its
    /// outcome.
    /// </summary>
    private int _ends;

    public LevelSaverTests()
    {
        var server = StandIn<IRavura>.Create().On(nameof(IRavura.SaveOutfitAsync), _ => SaveOutfit());
        var levels = StandIn<ILevelService>.Create().On(nameof(ILevelService.SaveLevelAsync), arguments =>
        {
            // The id is read at the moment of sending, when the saved outfit must already have
            // replaced the local one with id -1.
            _sent.Add(((Level)arguments[0]!).GetFirstEvent()!.CharacterController.First().OutfitId);
            return Task.FromResult(new LevelResult { IsSuccess = _isLevelTaken, IsCancelled = _hasLoggedOut });
        });
        var thumbnails = StandIn<IDefaultThumbnailService>.Create()
            .On(nameof(IDefaultThumbnailService.FillMissedEventThumbnailsByDefault), _ => null);
        _saver = new LevelSaver(levels.Object, server.Object, thumbnails.Object);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_saves_a_level_once_more_sends_it_with_the_same_outfit(bool isLevelTaken)
    {
        _isLevelTaken = isLevelTaken;

        Save(MakeLevel());
        _app.StepUntil(() => _ends == 1);
        // This is a new level with a new outfit object of the same content, so the saver has to
        // know the outfit by what it holds and not by reference. A second outfit save would give
        // the ids 1, 2.
        Save(MakeLevel());
        _app.StepUntil(() => _ends == 2);

        Assert.Equal([1, 1], _sent);
    }

    [Fact]
    public void A_level_waits_for_an_outfit_that_is_still_being_saved()
    {
        var (line, level) = (new TaskCompletionSource(), MakeLevel());
        _line = line.Task;

        _ = _saver.SaveOutfit(level.GetFirstEvent()!.CharacterController.First().Outfit, genderId: 2, SaveOutfitMethod.Automatic);
        // The clone asks for the outfit while its first save is pending. It has to join that save:
        // one outfit request, and a level sent with id 1.
        Save(level.Clone());
        line.SetResult();
        _app.StepUntil(() => _ends == 1);

        Assert.Equal((1, 1), (_savedOutfits, _sent.Single()));
    }

    [Fact]
    public void The_next_level_gets_an_outfit_of_its_own_though_it_looks_the_same()
    {
        Save(MakeLevel());
        _app.StepUntil(() => _ends == 1);
        _saver.ForgetOutfits();
        Save(MakeLevel());
        _app.StepUntil(() => _ends == 2);

        Assert.Equal([1, 2], _sent);
    }

    [Fact]
    public void Nobody_is_told_that_a_level_was_not_saved_whose_maker_has_logged_out_meanwhile()
    {
        (_isLevelTaken, _hasLoggedOut) = (false, true);

        Save(MakeLevel());
        _app.StepUntil(() => _sent.Count == 1);
        // The level has been sent by now. The further steps give a wrong callback time to arrive
        // before the zero is checked.
        _app.Step(5);

        Assert.Equal(0, _ends);
    }

    public void Dispose() => _app.Dispose();

    private static Level MakeLevel()
    {
        var actor = new CharacterController();
        actor.SetOutfit(new OutfitFullInfo { Id = -1, Wardrobes = [new WardrobeFullInfo { Id = 5 }] });
        return new Level { Event = [new Event { CharacterController = [actor] }] };
    }

    private async Task<Result<OutfitFullInfo>> SaveOutfit()
    {
        // The number is taken before the wait, so requests that are still pending count too.
        var id = ++_savedOutfits;
        await _line;
        return Result<OutfitFullInfo>.Success(new OutfitFullInfo { Id = id });
    }

    private void Save(Level level) => _saver.SaveLevel(level, onSaved: _ => _ends++, onFail: _ => _ends++);
}
