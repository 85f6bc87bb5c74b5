/*
 * Holds the data of crowds and of crowd movements, each with its category, group and uploader. The
 * two are parallel and do not refer to each other: they meet only in SetLocationController, which
 * has a separate optional key for each.
 */
#nullable disable
namespace Ravura.Models.AsseManager;

public class Crowd
{
    public long Id { get; set; }
    public long GroupId { get; set; }
    public long UploaderUserId { get; set; }
    public long CrowdCategoryId { get; set; }
    public DateTime CreatedTime { get; set; }
    /// <summary>
    /// Does not change by itself when DisplayName or another property is set.
    /// </summary>
    public DateTime ModifiedTime { get; set; }
    public string DisplayName { get; set; }

    public CrowdCategory CrowdCategory { get; set; }
    public Group Group { get; set; }
    public User UploaderUser { get; set; }

    /// <summary>
    /// Filled from the controllers' CrowdId side; a controller without a crowd appears in no such
    /// set.
    /// </summary>
    public ICollection<SetLocationController> SetLocationController { get; set; } = new HashSet<SetLocationController>();
}

public class CrowdMovement
{
    public long Id { get; set; }
    public long GroupId { get; set; }
    public long UploaderUserId { get; set; }
    public long CrowdMovementCategoryId { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public string DisplayName { get; set; }

    public CrowdMovementCategory CrowdMovementCategory { get; set; }
    public Group Group { get; set; }
    public User UploaderUser { get; set; }

    /// <summary>
    /// Independent of the set in Crowd: a controller may have a movement and no crowd, or the
    /// reverse.
    /// </summary>
    public ICollection<SetLocationController> SetLocationController { get; set; } = new HashSet<SetLocationController>();
}

public class CrowdCategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<Crowd> Crowd { get; set; } = new HashSet<Crowd>();
}

public class CrowdMovementCategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<CrowdMovement> CrowdMovement { get; set; } = new HashSet<CrowdMovement>();
}
