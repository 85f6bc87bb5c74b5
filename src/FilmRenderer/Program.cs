using System.Diagnostics;
using FilmRenderer;

// ./run films                  renders the films whose sources have changed, several at a time
// ./run films NAME…            renders these: 4 is that of video 4; template-1, intro
// ./run films look LEVEL…      saves small pictures of levels, to see what a film will be like
// ./run films same NAME…       notes that these look as before, although their sources have changed
const string ALONE = "--alone";

var content = WorldSettings.FindContent();
var films = Film.All(content).ToDictionary(film => film.Name);
var sources = new FilmSources(content);
var compared = new ComparedFilms(content);

if (args is ["look", .. var levels])
{
    var folder = Directory.CreateDirectory(Path.Combine("artifacts", "films")).FullName;
    using var studio = new FilmStudio();
    foreach (var level in levels) studio.TakePictures(long.Parse(level), folder);
    Console.WriteLine($"The pictures lie in {folder}");
    return 0;
}

if (args is [ALONE, .. var share])
{
    using var studio = new FilmStudio();
    var hasFailed = false;
    foreach (var film in share.Select(name => films[name]))
    {
        try
        {
            FilmFiles.Write(film, studio.Render(film.Level, film.Kind), sources.HashOf(film.Level));
            Console.WriteLine($"Film {film.Name}");
        }
        catch (Exception exception) when (exception is InvalidOperationException or IOException)
        {
            Console.Error.WriteLine($"Film {film.Name}: {exception.Message}");
            hasFailed = true;
        }
    }

    return hasFailed ? 1 : 0;
}

var areSame = args is ["same", ..];
string[] wanted = areSame ? args[1..] : args;
if (wanted.FirstOrDefault(name => !films.ContainsKey(name)) is { } unknown)
{
    Console.Error.WriteLine($"There is no film '{unknown}'. These are there: {string.Join(' ', films.Keys)}");
    return 2;
}

if (areSame)
{
    compared.Add(wanted.ToDictionary(name => name, name => sources.HashOf(films[name].Level)));
    return 0;
}

string[] names = wanted.Length > 0 ? wanted : [.. films.Values.Where(HasChanged).Select(film => film.Name)];
Console.WriteLine($"{names.Length} of {films.Count} films to render");

// Each share in a process of its own, since a process has one window. Without a graphics card each draws on one core:
// threads that wait for each other at every triangle would waste most of a busy machine.
Environment.SetEnvironmentVariable("LP_NUM_THREADS", "1");
var running = names.Index().GroupBy(name => name.Index % Environment.ProcessorCount, name => name.Item)
    .Select(own => Process.Start(Environment.ProcessPath!, [typeof(Film).Assembly.Location, ALONE, .. own])).ToArray();
foreach (var worker in running) worker.WaitForExit();
return running.Any(worker => worker.ExitCode != 0) ? 1 : 0;

bool HasChanged(Film film)
{
    var hash = sources.HashOf(film.Level);
    return !film.IsMadeFrom(hash) && !compared.Contains(film.Name, hash);
}
