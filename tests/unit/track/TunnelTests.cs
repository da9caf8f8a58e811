/*
 * Moves the main camera along a road and checks how the zone changes the sky of the light and
 * announces tunnels. The constructor lays the blocks, gives two of them a tunnel model, sets the
 * fade and then computes the tunnels. Move places the camera and steps frames so that the zone can
 * react. Events are collected in _received, whose last entry tells whether the camera counts as
 * inside.
 */
using Zorvik.Assets.Startup;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

/// <summary>A straight road of five blocks, 64 m each, with a tunnel over the second and third.</summary>
public sealed class TunnelTests : GameTest
{
    private readonly TrackNetwork.Track _track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
    private readonly Camera _eye = new SceneObject("Eye", typeof(Camera)) { Tag = Camera.MainTag }.GetComponent<Camera>()!;
    private readonly TrackRenderSettingsTrigger _zone = new SceneObject("zone").AddComponent<TrackRenderSettingsTrigger>();
    private readonly RenderSettings _light = new SceneObject(
        "light",
        typeof(Light),
        typeof(TrackRenderSettings)
    ).GetComponent<TrackRenderSettings>()!;
    private readonly List<bool> _received = [];

    public TunnelTests()
    {
        _track.Profile.HaveShadowProbes = false;
        _track.BlockFactory.AddBlock(5);
        // The models are bare objects with just a name, and they must be assigned before
        // ComputeTunnels reads the blocks.
        foreach (int block in new[] { 1, 2 })
            _track.Blocks[block].RefModel.Versionning(new SceneObject("Long Tunnel"));
        _zone._upSkyColor = Color.Black;
        _zone._downSkyColor = Color.Black;
        _zone._fadeLength = 0.5f;
        _zone._specularFade = 0f;
        _zone.ComputeTunnels(_track);
        TrackRenderSettingsTrigger.EnterTunnelEvent += _received.Add;
    }

    [Fact]
    public void SkyFadesInsideATunnelAndIsRestoredAfterIt()
    {
        Move(0.5f);
        // The sky's colour is restored after the tunnel.
        Color up = new Color(0.31f, 0.52f, 0.73f);
        _light.UpSkyColor = up;
        // The tunnel blocks span 1 to 3, but the events come between 1.4 and 1.6 and between 2.4
        // and 2.6.
        foreach ((float at, bool[] events) in new (float, bool[])[] { (1.4f, []), (1.6f, [true]), (2.4f, [true]), (2.6f, [true, false]) })
        {
            Move(at);
            Assert.Equal(events, _received);
            Assert.Equal(events is [.., true] ? Color.Black : up, _light.UpSkyColor);
        }
        Assert.Equal(1f, _light.SpecularFade);
    }

    [Fact]
    public void TunnelDoesntDarkenASharedScreen()
    {
        QualityProfiles.AddManager(new SceneObject("Quality"), GraphicsQualityMode.Low);
        GraphicsQualityManager.Instance.SetMultiplayerMode(MultiPlayerMode.TwoPlayers);
        Move(1.9f);
        Assert.Empty(_received);
    }

    [Fact]
    public void TunnelWithoutFadeLengthChangesTheSkyAtOnce()
    {
        // Without a fade a single frame must be enough, where the other tests allow 60.
        _zone.FadeLength = 0f;
        Move(1.9f, frames: 1);
        Assert.Equal(Color.Black, _light.UpSkyColor);
    }

    public override void Dispose()
    {
        // The event is static, so the handler would outlive the test. A new delegate for the same
        // list and method compares equal, so this removes the one added before.
        TrackRenderSettingsTrigger.EnterTunnelEvent -= _received.Add;
        base.Dispose();
    }

    /// <param name="at">A block's index plus the fraction of its length.</param>
    private void Move(float at, int frames = 60)
    {
        // For 1.4 this picks block 1 and the point at 40% of its curve, then raises the eye by one
        // unit.
        _eye.Transform.Position = _track.Blocks[(int)at].GetBezier().GetPosition(at % 1f) + Vector3.Up;
        StepFrames(frames);
    }
}
