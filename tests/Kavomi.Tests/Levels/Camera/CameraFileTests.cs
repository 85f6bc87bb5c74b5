/*
 * Checks the text form of camera animations and the frame that the next take starts from. The
 * converter writes a line per frame, the time first and then the properties in enum order,
 * separated by bars, and reads such text back into one curve per property. The last test sends a
 * file through the same converter by way of the frame providers.
 */
using System.Globalization;
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.CameraManaging;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;

namespace Kavomi.Tests.Levels;

public class CameraFileTests
{
    private readonly CameraAnimationConverter _converter = new();

    [Fact]
    public void A_frame_is_written_the_same_in_every_culture_and_read_back()
    {
        // Swedish writes decimals with a comma, which would show if the converter used the current
        // culture.
        CultureInfo.CurrentCulture = new CultureInfo("sv-SE");
        float[] values = [1.2f, -0.00000001f, -3.4f, 10, 180, 0, 40.123456f, 65, 3.25f, 0.1234567891f, 0.45f, 3.5f, 2.1f, 0];

        var text = _converter.ConvertToString(
            [0.5f], values.Index().ToDictionary(each => (CameraAnimationProperty)each.Index, each => new List<float> { each.Item }));

        // Rounding differs by property: 40.123456 keeps three decimals, 0.1234567891 keeps seven.
        // The tiny negative value becomes 0 without a minus sign.
        Assert.Equal("0.5|1.2|0|-3.4|10|180|0|40.123|65|3.25|0.1234568|0.45|3.5|2.1|0\n", text);
        Assert.Equal(-3.4f, _converter.ConvertToClipData(text)[PositionZ].Evaluate(0.5f));
    }

    [Fact]
    public void Short_lines_empty_fields_and_windows_line_ends_are_read()
    {
        var curves = _converter.ConvertToClipData("0|1|1\r\n\r\n0.5||2\r\n\n");

        // An empty field adds no key, so PositionX has just its key at 0 while PositionY reaches
        // 0.5. Properties without a value get no curve.
        Assert.Equal([PositionX, PositionY], curves.Keys);
        Assert.Equal((0, 0.5f), (curves[PositionX].Duration, curves[PositionY].Duration));
    }

    /// <summary>
    /// An empty value is allowed but an empty time is not. NaN and 1e99, which float parsing can
    /// turn into NaN and infinity, are refused as well.
    /// </summary>
    [Theory]
    [InlineData("|1")]
    [InlineData("0|1,5")]
    [InlineData("0|NaN")]
    [InlineData("1e99|1")]
    public void A_field_that_is_no_number_fails_the_whole_file(string line) =>
        Assert.Throws<FormatException>(() => _converter.ConvertToClipData("0|1\n" + line));

    [Fact]
    public void The_next_take_begins_where_the_last_one_ends_in_the_film_and_not_a_slow_frame_later()
    {
        var path = Path.GetTempFileName();
        File.WriteAllText(path, "0|0|||||||||358\n0.0334|1|||||||||359.5\n0.0667|2|||||||||1\n0.5667|9|||||||||20\n");
        var (last, next) = (TestEvents.Of(sequence: 1), TestEvents.Of(sequence: 2));
        last.Length = 66;
        last.SetCameraAnimation(
            new CameraAnimationFullInfo { Id = 1, Files = [new FileInfo(path, FileType.MainFile, FileExtension.Null)] });
        // No asset is loaded, so the animation has to be read from the file.
        var assets = StandIn<IAssetManager>.Create().On(
            nameof(IAssetManager.GetAllLoadedAssets), _ => Array.Empty<ICameraAnimationAsset>());
        var provider = new PreviousEventLastCameraFrameProvider(new CameraAnimationFrameProvider(assets.Object, _converter, null!));

        var start = provider.GetPreviousEventCameraAnimationLastFrame(new Level { Event = [last, next] }, next)!;
        File.Delete(path);

        // The take ends at 66 ms, just before the frame at 0.0667 s, and that frame is expected
        // unblended. Blending at 0.066 s would give 1.98 and, across the turn from 359.5 to 1,
        // about 8.5 degrees.
        Assert.Equal((2, 1), (start.GetValue(PositionX), start.GetValue(AxisX)));
    }
}
