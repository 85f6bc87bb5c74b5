using Modules.CharacterManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using UIManaging.Localization;

namespace Kavomi.Tests.Avatars;

public sealed class OutfitsManagerTests : IDisposable
{
    private readonly AppWorld _app = new();
    private readonly StandIn<IRavura> _backend = StandIn<IRavura>.Create();
    private readonly OutfitShortInfo _outfit = new() { Id = 7, SaveMethod = SaveOutfitMethod.Automatic };

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// Known error names have a text of their own; "no connection", which has no status either,
    /// gets the general one.
    /// </summary>
    [Theory]
    [InlineData("no connection", null, "UMA_EDITOR_PAGE_SAVE_FAILED")]
    [InlineData("AssetNotFound", 404, "CHARACTER_ASSETS_DEPUBLISHED")]
    [InlineData("NotEnoughCurrency", 400, "NOT_ENOUGH_FUNDS_TITLE")]
    public async Task An_outfit_whose_saving_was_refused_is_no_favourite_and_the_user_hears_why(string error, int? status, string reason)
    {
        var messages = new List<string>();
        _backend
            .On(nameof(IRavura.GetOutfitAsync), _ => Task.FromResult(Result<OutfitFullInfo>.Success(new() { Wardrobes = [] })))
            .On(nameof(IRavura.SaveOutfitAsync), _ => Task.FromResult(Result<OutfitFullInfo>.Error(error, status)));

        await new OutfitsManager(_backend.Object).SaveAutosavedAsManual(_outfit, messages.Add);

        // The outfit must still be Automatic after a refusal, or it would show as a favourite that
        // the server does not have.
        Assert.Equal(SaveOutfitMethod.Automatic, _outfit.SaveMethod);
        Assert.Equal([Terms.Current.Get(reason)], messages);
    }

    [Fact]
    public async Task Nothing_is_said_about_an_outfit_whose_saving_a_logout_has_ended()
    {
        _backend
            .On(nameof(IRavura.GetOutfitAsync), _ => Task.FromResult(Result<OutfitFullInfo>.Success(new() { Wardrobes = [] })))
            .On(nameof(IRavura.SaveOutfitAsync), _ => Task.FromResult(Result<OutfitFullInfo>.Cancelled()));

        // The callback itself fails the test, so a single message is enough.
        await new OutfitsManager(_backend.Object).SaveAutosavedAsManual(_outfit, Assert.Fail);
    }

    [Fact]
    public async Task A_favourite_keeps_the_colours_that_the_outfit_had()
    {
        OutfitSaveModel? saved = null;
        var outfit = new OutfitFullInfo { Id = 7, UmaSharedColors = [new() { UmaSharedColorId = 3, Color = 0x622ACDFF }] };
        _backend
            .On(nameof(IRavura.GetOutfitAsync), _ => Task.FromResult(Result<OutfitFullInfo>.Success(outfit)))
            .On(nameof(IRavura.SaveOutfitAsync), arguments =>
            {
                // Keeps the model that was sent, since the colours are checked in the request and
                // not in the answer.
                saved = (OutfitSaveModel)arguments[0]!;
                return Task.FromResult(Result<OutfitFullInfo>.Success(outfit));
            });

        await new OutfitsManager(_backend.Object).SaveAutosavedAsManual(_outfit);

        Assert.Equal([(3, 0x622ACDFF)], saved!.UmaSharedColors.Select(color => (color.UmaSharedColorId, color.Color)));
    }

    [Fact]
    public async Task An_outfit_that_could_not_be_deleted_is_not_reported_as_gone()
    {
        _backend.On(nameof(IRavura.DeleteOutfit), _ => Task.FromResult<Result>(new ErrorResult("no connection")));
        var outfits = new OutfitsManager(_backend.Object);
        // A refused deletion must not raise the event, because its listeners would drop an outfit
        // that still exists.
        outfits.OutfitDeleted += _ => Assert.Fail("It is still there.");

        Assert.True((await outfits.DeleteOutfit(_outfit)).IsError);
    }
}
