/*
 * Checks how FileUploadWidget turns a chosen picture into a photo when conversions fail or
 * overlap. The bench's backend answers ConvertAsync, whose third argument tells the jpg conversion
 * from those of the small copies. The picker is replaced by one that returns a picture from the
 * content folder at once, so ShowGallery leads straight to the conversions, and the widget's
 * events show the outcome.
 */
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
        // Waiting for either outcome lets a wrong success end the wait too, so that the assertion
        // below can report it.
        bench.StepUntil(() => hasPhoto || problem != "");

        Assert.False(hasPhoto);
    }

    [Fact]
    public void Of_two_photos_the_one_that_was_chosen_last_counts_whichever_is_ready_first()
    {
        var answers = new List<TaskCompletionSource<ConvertingResult>>();
        using var bench = new PieceBench();
        bench.Backend.On(nameof(IRavura.ConvertAsync), args =>
        {
            // The small copies succeed at once. The jpg conversion stays open until the test
            // completes it, which leaves the order of the answers to the test.
            if ((string)args[2]! != "jpg") return Task.FromResult(ConvertingResult.GetSuccessResult("small.png", "0"));

            answers.Add(new());
            return answers[^1].Task;
        });
        var widget = bench.Put<EditCrewPopup>("EditCrewPopup").GetComponentInChildren<FileUploadWidget>()!;
        var photos = new List<string>();
        widget.OnPhotoConversionSuccess += photo => photos.Add(photo.Files[0].Source.UploadId);
        MediaGallery.Current.ShowPicker = (_, _) => Task.FromResult<string?>(ContentFolder.PathOf("storage/CrewBannerBackground.jpg"));

        widget.ShowGallery();
        // The second picture is chosen after the first conversion has been asked for, so the index
        // in answers is the order of choice.
        bench.StepUntil(() => answers.Count == 1);
        widget.ShowGallery();
        bench.StepUntil(() => answers.Count == 2);
        // The older choice is answered first. If it were reported, its upload id 1 would stand in
        // the list.
        answers[0].SetResult(ConvertingResult.GetSuccessResult("first.jpg", "1"));
        answers[1].SetResult(ConvertingResult.GetSuccessResult("second.jpg", "2"));
        bench.StepUntil(() => photos.Count > 0);

        Assert.Equal(["2"], photos);
    }
}
