/*
 * Holds the colour and measure edits, each with the value to set and the one to go back to. The
 * colour command sets its value first and then calls the base class, which builds the avatar; the
 * other way round the avatar would be built with the old colour. A measure needs only a forced DNA
 * update, so that command does without a build.
 */
using Common.UndoRedo;
using Engine.Avatars;

namespace Modules.KavomiUMA;

/// <summary>An edit that is seen once the avatar is built again.</summary>
public abstract class UmaCharacterEditCommand(Avatar avatar) : UserCommand
{
    protected Avatar? Avatar { get; private set; } = avatar;

    public override void ExecuteCommand()
    {
        Avatar?.Build();
        base.ExecuteCommand();
    }

    public override void CancelCommand()
    {
        Avatar?.Build();
        base.CancelCommand();
    }

    public override void Dispose()
    {
        base.Dispose();
        Avatar = null;
    }
}

public sealed class UmaColorEditCommand(Color32 startValue, Color32 finalValue, string sharedColorName, Avatar avatar)
    : UmaCharacterEditCommand(avatar)
{
    public Color32 StartValue { get; } = startValue;

    public Color32 FinalValue { get; } = finalValue;

    public override void ExecuteCommand()
    {
        Avatar?.SetColor(sharedColorName, FinalValue);
        base.ExecuteCommand();
    }

    public override void CancelCommand()
    {
        Avatar?.SetColor(sharedColorName, StartValue);
        base.CancelCommand();
    }
}

/// <summary>One drag of a slider.</summary>
public sealed class UmaDnaEditCommand(float startValue, float finalValue, DnaSetter dnaSetter, Avatar avatar) : UserCommand
{
    private DnaSetter? _dnaSetter = dnaSetter;
    private Avatar? _avatar = avatar;

    public override void ExecuteCommand()
    {
        Set(finalValue);
        base.ExecuteCommand();
    }

    public override void CancelCommand()
    {
        Set(startValue);
        base.CancelCommand();
    }

    public override void Dispose()
    {
        base.Dispose();
        (_dnaSetter, _avatar) = (null, null);
    }

    /// <summary>
    /// Works for both directions. After Dispose both fields are null, so a late execution or
    /// cancellation no longer touches the avatar.
    /// </summary>
    private void Set(float value)
    {
        _dnaSetter?.Set(value);
        _avatar?.ForceUpdate(dna: true);
    }
}
