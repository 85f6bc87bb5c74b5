/*
 * Turns one rendering into the files that its film's kind asks for, and writes the hash of the
 * sources into each video, where Film.IsMadeFrom later searches the bytes for it.
 */
using System.Globalization;

namespace FilmRenderer;

/// <summary>Makes the small files that the repository keeps from a rendered film.</summary>
internal static class FilmFiles
{
    private const float CLIP_SECONDS = 3;

    public static void Write(Film film, string rendered, string hash)
    {
        Directory.CreateDirectory(film.Folder);
        if (film.Kind == FilmKind.Video)
            Encode(film.MainFile, "-crf 28 -maxrate 1600k -bufsize 3200k -c:a aac -b:a 64k");
        // A video also takes the else branch below, for its clip. So does a preview, whose clip is
        // its main file.
        if (film.Kind == FilmKind.Intro)
        {
            Encode(film.MainFile, "-crf 28 -maxrate 1600k -bufsize 3200k -an");
            FFmpegProcess.Run(["-i", film.MainFile, "-frames:v", "1", "-q:v", "4", Path.ChangeExtension(film.MainFile, ".jpg")]);
        }
        else
            Encode(film.Kind == FilmKind.Video ? film.ClipFile : film.MainFile, string.Create(
                CultureInfo.InvariantCulture, $"-t {CLIP_SECONDS} -vf scale=270:480:flags=lanczos -crf 30 -an"));
        // Goes last, because each encoding above reads it.
        File.Delete(rendered);

        // Arguments are split at each space, so none may contain one.
        void Encode(string target, string arguments) => FFmpegProcess.Run(
        [
            "-i", rendered, "-c:v", "libx264", "-preset", "veryslow", "-tune", "animation", "-pix_fmt", "yuv420p", .. arguments.Split(' '),
            "-metadata", $"comment={hash}", "-movflags", "+faststart", target,
        ]);
    }
}
