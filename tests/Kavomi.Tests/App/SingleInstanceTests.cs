using AppStart;

namespace Kavomi.Tests.App;

public sealed class SingleInstanceTests : IDisposable
{
    private const string LINK = "https://kavomi.example/@robin";

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("single-instance");

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public void A_second_start_hands_its_link_to_the_first_each_time()
    {
        var links = new List<string?>();
        using var first = SingleInstance.Begin(_folder.FullName, link: null)!;
        first.Listen(links.Add);

        Assert.Null(SingleInstance.Begin(_folder.FullName, LINK));
        Assert.Null(SingleInstance.Begin(_folder.FullName, link: null));
        Assert.Equal([LINK, null], links);
    }

    [Fact]
    public async Task Whoever_starts_while_the_program_closes_gets_a_new_one()
    {
        var first = SingleInstance.Begin(_folder.FullName, link: null)!;
        first.Listen(_ => { });
        first.StopListening();

        var second = Task.Run(() => SingleInstance.Begin(_folder.FullName, LINK));
        await Task.Delay(300);
        Assert.False(second.IsCompleted);
        first.Dispose();

        using var begun = await second;
        Assert.NotNull(begun);
    }
}
