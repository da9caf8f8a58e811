/*
 * Links a track to the runtime lightmapping in two places: when the lightmapping is created, it
 * installs a light mapper and hands over the track's scene object, and before each build of the
 * track it lets the lightmapping prepare for that object. Derived classes can skip the preparation
 * through IsActive or supply another mapper through CreateNewInstance.
 */
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Assigns the track to the lightmapping when the lightmapping is created.</summary>
public class TrackRuntimeLighmapComponent : TrackPartComponent
{
    public override void OnCreate()
    {
        base.OnCreate();
        RuntimeLightmapping.CreateEvent += CreateLightmapping;
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        RuntimeLightmapping.CreateEvent -= CreateLightmapping;
    }

    public virtual bool IsActive(DeformContext context) => true;

    public virtual RuntimeLightmappingInstance CreateNewInstance(SceneObject parent) => new TrackRuntimeLightmap(parent);

    /// <summary>Called when the lightmapping is created. Assigns this track to it.</summary>
    public void CreateLightmapping()
    {
        // Track is null until the track sets it, and again after OnDestroy.
        if (RuntimeLightmapping.TryGetInstance is not { } lightmapping || Track is null)
            return;
        lightmapping.LightMapper = CreateNewInstance(lightmapping.SceneObject);
        lightmapping.TakeOver(Track.SceneObject!);
    }

    protected override void OnTrackPreDeform(DeformContext context)
    {
        if (!IsActive(context))
            return;
        RuntimeLightmapping.PrepareFor(Track!.SceneObject!, context);
    }
}
