/*
 * Checks what the program does with media and contacts of the device: saving films to the gallery,
 * reading a film's properties, making thumbnails and parsing an address book. The parsers get
 * their text directly, while thumbnails need real files and a stepping world, as they are made
 * asynchronously.
 */
using Engine.Device;

namespace Engine.Tests.Device;

public class MediaTests
{
    [Fact]
    public void A_saved_film_replaces_no_other_and_stays_in_the_gallery()
    {
        using var test = new TestWorld();
        var saved = new List<(bool IsSaved, string Name)>();
        // A name that is taken gets a number, and an album or name that leads out of the gallery
        // is refused with an empty path. The results are complete without a step, so Save calls
        // back before it returns.
        foreach (var (album, name) in new[] { ("Kavomi", "film.mp4"), ("Kavomi", "film.mp4"), ("../..", "film.mp4"), ("Kavomi", "../../film.mp4") })
            MediaGallery.Current.Save([1, 2, 3], album, name, (isSaved, path) => saved.Add((isSaved, Path.GetFileName(path))));

        Assert.Equal([(true, "film.mp4"), (true, "film (2).mp4"), (false, ""), (false, "")], saved);
        Assert.Equal(2, MediaGallery.Current.FindAll(MediaKinds.Video).Count());
        Assert.Empty(MediaGallery.Current.FindAll(MediaKinds.Image));
    }

    [Fact]
    public void The_properties_of_a_film_include_how_it_is_turned()
    {
        const string MESSAGES = """
            Duration: 00:00:10.03, start: 0.000000, bitrate: 912 kb/s
            Stream #0:0[0x1](und): Video: h264 (High) (avc1 / 0x31637661), yuv420p(tv, bt709), 1920x1080 [SAR 1:1 DAR 16:9], 780 kb/s, 30 fps
            displaymatrix: rotation of -90.00 degrees
            """;

        // The duration is in milliseconds, so 10.03 s gives 10,030, and the matrix's -90 degrees
        // become a turn of 90. Text without these lines gives the default value, not an exception.
        Assert.Equal(new VideoProperties(1920, 1080, 10_030, 90), MediaFile.Read(MESSAGES));
        Assert.Equal(default, MediaFile.Read("Invalid data found when processing input"));
    }

    [Fact]
    public void A_photo_has_a_thumbnail_and_a_text_has_none()
    {
        using var test = new TestWorld();
        // Both names end in .jpg, so just the content can tell the text from the photo.
        var (photo, text) = (Path.GetTempFileName() + ".jpg", Path.GetTempFileName() + ".jpg");
        File.WriteAllBytes(photo, new Texture(64, 32).EncodeJpeg());
        File.WriteAllText(text, "Dear diary");

        var thumbnails = new Dictionary<string, Texture?>();
        Load(photo);
        Load(text);
        // A failed thumbnail is stored as null and still counts as an entry, so the wait also ends
        // for the text.
        test.StepUntil(() => thumbnails.Count == 2);

        // The longer side shrinks from 64 to 16, a quarter, so 32 becomes 8.
        Assert.Equal((16, 8), (thumbnails[photo]?.Width, thumbnails[photo]?.Height));
        Assert.Null(thumbnails[text]);
        File.Delete(photo);
        File.Delete(text);

        async void Load(string path) => thumbnails[path] = await MediaFile.GetThumbnailAsync(path, maxSize: 16);
    }

    [Fact]
    public void Contacts_come_in_the_order_of_the_file()
    {
        var contacts = AddressBook.Parse(
        [
            "BEGIN:VCARD", "N:Lee;Ann;;;", "FN:Ann Lee", "TEL;TYPE=CELL:+1 555 0100", "TEL:+1 555 0101", "END:VCARD",
            "BEGIN:VCARD", "FN:Grandma", "END:VCARD", "broken",
        ]);

        // N puts the family name first. Without an N line the full name serves as first name, and
        // the stray line after the last card is ignored.
        Assert.Equal([("Ann", "Lee", 2), ("Grandma", "", 0)], contacts.Select(contact => (contact.FirstName, contact.LastName, contact.PhoneNumbers.Count)));
    }
}
