namespace Navigation.Args;

public sealed class EditProfilePageArgs : PageArgs
{
    public override PageId TargetPage => PageId.EditProfile;
}

public sealed class EditUsernamePageArgs(string name) : PageArgs
{
    public override PageId TargetPage => PageId.EditUsername;

    /// <summary>What stands in the field when the page comes up.</summary>
    public string Name { get; set; } = name;

    /// <summary>Gets the name that the user has chosen.</summary>
    public Action<string>? UpdateRequested { get; init; }

    /// <summary>Set by the page, which shows that the name is being saved, and takes no other meanwhile.</summary>
    public Action<Func<Task>>? Saving { get; set; }
}

public sealed class EditBioPageArgs(string bio) : PageArgs
{
    public override PageId TargetPage => PageId.EditBio;

    /// <summary>As the server has it.</summary>
    public string Bio { get; set; } = bio;
}

public sealed class EditBioLinksPageArgs(Dictionary<string, string> bioLinks) : PageArgs
{
    public override PageId TargetPage => PageId.EditBioLinks;

    /// <summary>By the names of <see cref="Common.Constants.ProfileLinks"/>.</summary>
    public Dictionary<string, string> BioLinks => bioLinks;
}
