using Zorvik.Graphics;

namespace Zorvik.TrackCommon;

/// <summary>Darkens a moving thing by the shade that was measured along the track.</summary>
public abstract class IShadowProbesReceiver : LegacyGraphicsComponent
{
    /// <summary>The value that the materials get right now. X is the light, from 0 in full shade to 1.</summary>
    public abstract Vector4 CurrentShadowParam { get; }
}
