/*
 * Pastes over a million letters into a text field and checks that the beginning is kept and the
 * rest cut.
 */
namespace Kavomi.Tests.UI;

public sealed class PasteTests : IDisposable
{
    private readonly PieceBench _bench = new();

    public void Dispose() => _bench.Dispose();

    [Theory]
    [InlineData(5, 5)]
    [InlineData(0, 100_000)]
    public void Of_a_million_pasted_letters_the_first_stay(int limit, int most)
    {
        var field = _bench.Put<Transform>("TextInput").GetComponentInChildren<TextField>()!;
        field.CharacterLimit = limit;
        field.Select();

        field.OnText("Hello" + new string('x', 1_000_000));

        Assert.StartsWith("Hello", field.Text);
        // A limit of 0 still has a ceiling, 100,000 letters.
        Assert.InRange(field.Text.Length, 5, most);
    }
}
