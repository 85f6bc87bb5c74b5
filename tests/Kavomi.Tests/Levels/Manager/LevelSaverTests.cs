using Common.RavuraAdapter;
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;

namespace Kavomi.Tests.Levels.Manager;

public class LevelSaverTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_saves_a_level_once_more_sends_it_with_the_same_outfit(bool hasArrived)
    {
        using var app = new AppWorld();
        var (savedOutfits, sent, ends) = (0L, new List<long?>(), 0);
        var server = StandIn<IRavura>.Create().On(nameof(IRavura.SaveOutfitAsync), _ =>
            Task.FromResult(Result<OutfitFullInfo>.Success(new OutfitFullInfo { Id = ++savedOutfits })));
        var levels = StandIn<ILevelService>.Create().On(nameof(ILevelService.SaveLevelAsync), arguments =>
        {
            sent.Add(((Level)arguments[0]!).GetFirstEvent()!.CharacterController.First().OutfitId);
            return Task.FromResult(new LevelResult { IsSuccess = hasArrived });
        });
        var thumbnails = StandIn<IDefaultThumbnailService>.Create()
            .On(nameof(IDefaultThumbnailService.FillMissedEventThumbnailsByDefault), _ => null);
        var saver = new LevelSaver(levels.Object, server.Object, thumbnails.Object);

        for (var tries = 1; tries <= 2; tries++)
        {
            saver.SaveLevel(MakeLevel(), onSaved: _ => ends++, onFail: _ => ends++);
            app.StepUntil(() => ends == tries);
        }

        Assert.Equal([1, 1], sent);
    }

    private static Level MakeLevel()
    {
        var actor = new CharacterController();
        actor.SetOutfit(new OutfitFullInfo { Id = -1, Wardrobes = [new WardrobeFullInfo { Id = 5 }] });
        return new Level { Event = [new Event { CharacterController = [actor] }] };
    }
}
