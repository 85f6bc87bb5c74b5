using Models;

namespace Extensions;

public static class DbEventExtensions
{
    /// <summary>The character that the camera follows; the first when it follows all.</summary>
    public static CharacterController? GetTargetCharacterController(this Event ev)
    {
        ev.ThrowExceptionIfEventIsNull();
        return ev.TargetCharacterSequenceNumber < 0
            ? ev.GetFirstCharacterController()
            : ev.GetCharacterController(ev.TargetCharacterSequenceNumber);
    }
}
