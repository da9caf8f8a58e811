using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>The ambient light in tunnels.</summary>
internal sealed class TunnelLight : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        var zone = new SceneObject("Light of tunnels").AddComponent<TrackRenderSettingsTrigger>();
        (zone._upSkyColor, zone._downSkyColor, zone._fadeLength, zone._specularFade) = (Color.FromHex(0x7E7466), Color.FromHex(0x544D47), 0.6f, 0.25f);
        content.Resource(TrackRenderSettingsTrigger.TemplateName, zone.SceneObject);
    }
}
