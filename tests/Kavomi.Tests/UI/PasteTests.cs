namespace Kavomi.Tests.UI;

public sealed class PasteTests : IDisposable
{
    private readonly PieceBench _bench = new();

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void Of_a_million_pasted_letters_the_first_stay()
    {
        var field = _bench.Put<Transform>("TextInput").GetComponentInChildren<TextField>()!;
        field.CharacterLimit = 5;
        field.Select();

        field.OnText("Hello" + new string('x', 1_000_000));

        Assert.Equal("Hello", field.Text);
    }
}
