/*
 * Looks up, replaces and counts the captions of an event, treating a missing collection as empty
 * when reading.
 */
using Models;
using Ravura.Models.ClientServer.Level.Full;

namespace Extensions;

public static partial class EventExtensions
{
    public static CaptionFullInfo? GetCaption(this Event ev, long id)
    {
        ev.ThrowExceptionIfEventIsNull();
        return ev.Caption?.FirstOrDefault(caption => caption.Id == id);
    }

    /// <summary>
    /// Copies into a new list, so later changes to the passed collection do not reach the event.
    /// Null stores an empty list.
    /// </summary>
    public static void SetCaptions(this Event ev, ICollection<CaptionFullInfo>? captions)
    {
        ev.ThrowExceptionIfEventIsNull();
        ev.Caption = captions?.ToList() ?? [];
    }

    public static void RemoveCaptions(this Event ev) => ev.SetCaptions(null);

    public static bool HasCaption(this Event ev) => ev.GetCaptionsCount() > 0;

    public static int GetCaptionsCount(this Event ev)
    {
        ev.ThrowExceptionIfEventIsNull();
        return ev.Caption?.Count ?? 0;
    }
}
