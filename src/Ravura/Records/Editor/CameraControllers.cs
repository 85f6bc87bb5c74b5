/*
 * Holds the camera and filter records of an event as plain data, with cues, speeds and distances
 * as whole numbers. Both refer to an asset by id and also carry its object, and setting one does
 * not change the other. The filter variant is looked up from its id and the loaded filter at each
 * read.
 */
#nullable disable
using Newtonsoft.Json;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Models;

/// <summary>The camera of an event.</summary>
public class CameraController : IEntity
{
    public long Id { get; set; }
    public long EventId { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    public long CameraAnimationTemplateId { get; set; }
    public int EndDepthOfFieldOffset { get; set; }
    public int StartFocusDistance { get; set; } // thousandths
    public int EndFocusDistance { get; set; }
    public int? FollowSpawnPositionIndex { get; set; }
    public bool FollowAll { get; set; }
    public int? LookAtIndex { get; set; }
    public int CameraNoiseSettingsIndex { get; set; }
    public bool FollowZoom { get; set; }
    public long CameraAnimationId { get; set; }
    public int TemplateSpeed { get; set; } // thousandths of the normal speed
    public virtual CameraAnimationFullInfo CameraAnimation { get; set; }
}

/// <summary>The filter over the camera picture of an event.</summary>
public class CameraFilterController : IEntity
{
    public long Id { get; set; }
    public long CameraFilterVariantId { get; set; }
    public int? CameraFilterValue { get; set; } // percent
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    public int StackNumber { get; set; }
    /// <summary>
    /// Needs CameraFilter to be loaded with a variant of this id, since First throws when none
    /// matches. JsonIgnore keeps the derived value out of the JSON, where the id already stands for
    /// it.
    /// </summary>
    [JsonIgnore] public CameraFilterVariantInfo CameraFilterVariant =>
        CameraFilter.CameraFilterVariants.First(variant => variant.Id == CameraFilterVariantId);
    public virtual CameraFilterInfo CameraFilter { get; set; }
}
