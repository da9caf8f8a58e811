/*
 * Builds a scene object whose trigger holds the sky colours and fade settings for tunnels, and
 * hands it to the content output under the trigger's own template name.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>The ambient light in tunnels.</summary>
internal sealed class TunnelLight : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        var zone = new SceneObject("Light of tunnels").AddComponent<TrackRenderSettingsTrigger>();
        zone._upSkyColor = Color.FromHex(0x7E7466);
        zone._downSkyColor = Color.FromHex(0x544D47);
        zone._fadeLength = 0.6f;
        zone._specularFade = 0.25f;
        content.Resource(TrackRenderSettingsTrigger.TemplateName, zone.SceneObject);
    }
}
