using Zorvik.Graphics;

namespace Zorvik.TrackCommon;

/// <summary>Darkens a moving object by the shadow data along the track.</summary>
public abstract class IShadowProbesReceiver : LegacyGraphicsComponent
{
    /// <summary>The current value of the material's shadow parameter. X is the brightness, from 0 in full shade to 1.</summary>
    public abstract Vector4 CurrentShadowParam { get; }
}
