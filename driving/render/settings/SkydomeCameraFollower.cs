/*
 * Moves its object to each camera's position just before that camera culls, so viewers stay at the
 * sky's centre, and disables itself if the paradigm doesn't match.
 */
using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Centres the sky on each camera that draws it.</summary>
public sealed class SkydomeCameraFollower : ICameraListener
{
    public override GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;

    public override void BeforeCullingCamera(Camera camera) => Transform.Position = camera.CameraToWorld.Position;

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!MatchParadigm())
            DisableGraphicsComponent(this);
    }
}
