/*
 * Has PicturePainter draw a text as a PNG inside OwnThread.RunAsync, keeps the bytes as a blob and
 * returns the address under which the uploads list it.
 */
using LocalServer.Files;
using LocalServer.Storage;
using LocalServer.Work;
using Ravura.Models.Common;

namespace LocalServer.Media;

/// <summary>Paints pictures for the caller, who finds them among their uploads.</summary>
public class PaintedPictures(PicturePainter painter, Uploads uploads, Blobs blobs, Session session)
{
    private const int USUAL_SIZE = 1024;

    public async Task<Uploads.Address> AddAsync(string text, int? width, int? height)
    {
        var blob = await session.StepAsideAsync(async () =>
        {
            // A missing side becomes 1024; Paint then clamps both to between 64 and 2048.
            using var picture = new MemoryStream(
                await OwnThread.RunAsync(() => painter.Paint(text, width ?? USUAL_SIZE, height ?? USUAL_SIZE)));
            return await blobs.KeepAsync(picture);
        });
        return uploads.Add(blob, FileExtension.Png);
    }
}
