/*
 * Reads and changes where an event takes place, together with the photo, video or background
 * attached to that place. All of it hangs on one set location controller. SetSetLocation creates
 * that controller when it is missing, so it can be called on a bare event; the media setters
 * require it and throw otherwise. Readers of the media return null without a controller, whereas
 * GetSetLocation and GetSetLocationId throw.
 */
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static partial class EventExtensions
{
    public static SetLocationController? GetSetLocationController(this Event ev)
    {
        ev.ThrowExceptionIfEventIsNull();
        return ev.SetLocationController?.FirstOrDefault();
    }

    /// <summary>
    /// Replacing the controller also replaces the attached media, since they are stored on it; null
    /// leaves the event without a place.
    /// </summary>
    public static void SetSetLocationController(this Event ev, SetLocationController? controller)
    {
        ev.ThrowExceptionIfEventIsNull();
        ev.SetLocationController = ev.SetLocationController.ReplaceWith(controller);
    }

    public static SetLocationFullInfo GetSetLocation(this Event ev) => Required(ev.GetSetLocationController()).SetLocation;

    /// <summary>
    /// An existing controller is kept and only its location changes, so its cue, photo, video and
    /// background stay. ResetSetLocationAttachedMedia clears the media.
    /// </summary>
    public static void SetSetLocation(this Event ev, SetLocationFullInfo setLocation)
    {
        ArgumentNullException.ThrowIfNull(setLocation);
        var controller = ev.GetSetLocationController();
        if (controller is null)
        {
            controller = new SetLocationController();
            ev.SetSetLocationController(controller);
        }

        controller.SetLocation = setLocation;
        controller.SetLocationId = setLocation.Id;
    }

    public static long GetSetLocationId(this Event ev) => Required(ev.GetSetLocationController()).SetLocationId;

    public static SetLocationBundleInfo GetSetLocationBundle(this Event ev) => ev.GetSetLocation().SetLocationBundle;

    public static void ResetSetLocationCue(this Event ev) => Required(ev.GetSetLocationController()).ActivationCue = 0;

    /// <summary>
    /// False for a null compare. Otherwise both events need a set location controller, or
    /// GetSetLocation throws.
    /// </summary>
    public static bool HasSameSetLocation(this Event ev, Event? compare)
    {
        ev.ThrowExceptionIfEventIsNull();
        return compare is not null && ev.GetSetLocation().Id == compare.GetSetLocation().Id;
    }

    public static PhotoFullInfo? GetPhoto(this Event ev) => ev.GetSetLocationController()?.Photo;

    /// <summary>
    /// Null detaches the photo by clearing the record and the id.
    /// </summary>
    public static void SetPhoto(this Event ev, PhotoFullInfo? photo)
    {
        var controller = Required(ev.GetSetLocationController());
        controller.Photo = photo;
        controller.PhotoId = photo?.Id;
    }

    public static VideoClipFullInfo? GetVideo(this Event ev) => ev.GetSetLocationController()?.VideoClip;

    public static void SetVideo(this Event ev, VideoClipFullInfo? video)
    {
        var controller = Required(ev.GetSetLocationController());
        controller.VideoClip = video;
        controller.VideoClipId = video?.Id;
    }

    /// <summary>
    /// Goes by the VideoClip record, so an id alone does not count as a video.
    /// </summary>
    public static bool HasVideo(this Event ev) => ev.GetVideo() is not null;

    public static bool HasSameSetLocationVideo(this Event target, Event? compare)
    {
        ThrowExceptionIfEventIsNull(target);
        // Two events without a video do not count as having the same one: the pattern fails before
        // the ids are compared.
        return target.GetVideo() is { } video && video.Id == compare?.GetVideo()?.Id;
    }

    public static SetLocationBackground? GetSetLocationBackground(this Event ev) => ev.GetSetLocationController()?.SetLocationBackground;

    /// <summary>
    /// The id of the background that is loaded; the one that is only named has its id in <see cref="GetKavomiBackgroundId"/>.
    /// </summary>
    public static long? GetSetLocationBackgroundId(this Event ev) => ev.GetSetLocationBackground()?.Id;

    /// <summary>
    /// Gives the same record as GetSetLocationBackground.
    /// </summary>
    public static SetLocationBackground? GetKavomiBackground(this Event ev) => ev.GetSetLocationBackground();

    /// <summary>
    /// Reads the id stored on the controller, which can be present while the background record is
    /// not.
    /// </summary>
    public static long? GetKavomiBackgroundId(this Event ev) => ev.GetSetLocationController()?.SetLocationBackgroundId;

    /// <summary>
    /// Null clears the background and its id. Throws when the event has no set location controller.
    /// </summary>
    public static void SetKavomiBackground(this Event ev, SetLocationBackground? background)
    {
        var controller = Required(ev.GetSetLocationController());
        controller.SetLocationBackground = background;
        controller.SetLocationBackgroundId = background?.Id;
    }

    /// <summary>
    /// Clears all three kinds of media but keeps the set location and its cue. The first call
    /// already throws when there is no controller, so nothing is half cleared in that case.
    /// </summary>
    public static void ResetSetLocationAttachedMedia(this Event ev)
    {
        ev.SetKavomiBackground(null);
        ev.SetPhoto(null);
        ev.SetVideo(null);
    }
}
