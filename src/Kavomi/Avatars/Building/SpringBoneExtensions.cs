/*
 * Copies the backend's physics settings onto a chain of spring bones. Each of the five paired
 * settings has a base value and a curve, and a missing distribution clears the curve to null.
 */
using Extensions;
using Ravura.Models.ClientServer.Assets;

namespace Modules.KavomiUMA;

public static class SpringBoneExtensions
{
    /// <summary>Lets a chain of bones swing as the backend says of the hair that hangs on it.</summary>
    public static void ApplyPhysicsSettings(this SpringBones component, PhysicsSettings settings)
    {
        (component.Damping, component.DampingCurve) = (settings.Damping, settings.DampingDistrib?.ToAnimationCurve());
        (component.Elasticity, component.ElasticityCurve) = (settings.Elasticity, settings.ElasticityDistrib?.ToAnimationCurve());
        (component.Stiffness, component.StiffnessCurve) = (settings.Stiffness, settings.StiffnessDistrib?.ToAnimationCurve());
        (component.Inert, component.InertCurve) = (settings.Inert, settings.InertDistrib?.ToAnimationCurve());
        (component.Radius, component.RadiusCurve) = (settings.Radius, settings.RadiusDistrib?.ToAnimationCurve());
        component.Gravity = settings.Gravity.ToEngineVector3();
        component.Force = settings.Force.ToEngineVector3();
        component.EndOffset = settings.EndOffset.ToEngineVector3();
        // Has to stay last, so that it works with all the values set above and not with a mix of
        // old and new.
        component.Recompute();
    }
}
