using Engine.Device;
using Engine.Files;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Pages.Crews;

namespace Kavomi.Tests.UI;

public class FileUploadTests
{
    [Fact]
    public void A_photo_whose_small_copies_did_not_arrive_has_failed()
    {
        using var bench = new PieceBench();
        bench.Backend.On(nameof(IRavura.ConvertAsync), args => Task.FromResult(
            (string)args[2]! == "jpg" ? ConvertingResult.GetSuccessResult("photo.jpg", "1") : ConvertingResult.GetFailedResult("Too many requests")));
        var widget = bench.Put<EditCrewPopup>("EditCrewPopup").GetComponentInChildren<FileUploadWidget>()!;
        var (problem, hasPhoto) = ("", false);
        widget.OnMediaConversionError += text => problem = text;
        widget.OnPhotoConversionSuccess += _ => hasPhoto = true;
        MediaGallery.Current.ShowPicker = (_, _) => Task.FromResult<string?>(ContentFolder.PathOf("storage/CrewBannerBackground.jpg"));

        widget.ShowGallery();
        bench.StepUntil(() => hasPhoto || problem != "");

        Assert.False(hasPhoto);
    }
}
