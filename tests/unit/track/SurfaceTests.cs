/*
 * Checks how a track records the material of a mesh collider, derives surface data from it and
 * reports changes through events. xUnit builds a new instance per test, so tests share no track or
 * collider. Make supplies materials whose name and IsGround value steer the classification. The
 * first test is one ordered story: its event list accumulates while the collider gets a road, then
 * a wall, then is removed.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class SurfaceTests : GameTest
{
    private readonly TrackMeshColliderToMaterial _track = new SceneObject("track").AddComponent<TrackMeshColliderToMaterial>();
    private readonly MeshCollider _collider = new SceneObject("piece").AddComponent<MeshCollider>();

    [Fact]
    public void LastMaterialOfAColliderDefinesItsSurface()
    {
        var heard = new List<string>();
        _track.AddedGroundMeshColliderEventHandler += (_, _) => heard.Add("+ground");
        _track.RemovedGroundMeshColliderEventHandler += (_, _) => heard.Add("-ground");
        _track.AddedWallMeshColliderEventHandler += (_, _) => heard.Add("+wall");
        _track.RemovedWallMeshColliderEventHandler += (_, _) => heard.Add("-wall");
        Material road = Make("AsphaltOR_Penalty", isGround: true);
        Material wall = Make("Wall_Metal", isGround: false);
        Assert.True(_track.TryAddMaterial(_collider, road, isDefaultMaterial: true));
        // The same pair is refused as a duplicate and raises no event, which is why the list below
        // holds a single "+ground".
        Assert.False(_track.TryAddMaterial(_collider, road));
        Assert.True(_track.TryAddMaterial(_collider, wall));
        // Replacing the road withdraws the ground entry before the wall is announced, so a
        // listener doesn't hold the collider in both groups.
        Assert.Equal(["+ground", "-ground", "+wall"], heard);
        Assert.True(_track.TryGetMaterialDataFromMeshCollider(_collider, out TrackMaterialData? surface));
        Assert.Same(_track.VehicleMaterialData, surface);
        Assert.True(
            _track.HasOffRoadMaterial && _track.DefaultMaterialData is { IsPenalty: true, MaterialCategory: TrackMaterialCategory.Road }
        );

        // The next user of the pooled collider must not get the wall's material.
        _track.RemoveMeshCollider(_collider);
        Assert.Equal("-wall", heard[^1]);
        Assert.False(_track.TryGetMaterialDataFromMeshCollider(_collider, out _));

        // Removing the collider left both materials registered; a material goes when it is removed
        // itself, and the default data goes with the road.
        Assert.True(_track.TryRemoveMaterial(road));
        Assert.Equal([wall], _track.Materials);
        Assert.True(!_track.HasOffRoadMaterial && _track.DefaultMaterialData is null);
    }

    [Fact]
    public void MissingAndDefaultMaterialsAreNotAddedAsSurfaces()
    {
        Assert.False(_track.TryAddMaterial(_collider, null));
        Assert.False(_track.TryAddMaterial(_collider, Make("Default-Material", isGround: true)));
        Assert.Null(_collider.SharedMaterial);
        Assert.Empty(_track.Materials);
    }

    /// <summary>
    /// "_col_" is needed but not sufficient: "Grass" lacks it, while the wall and obstacle names
    /// contain it and are still rejected.
    /// </summary>
    [Theory]
    [InlineData("Grass_col_", true)]
    [InlineData("Grass", false)]
    [InlineData("Wall_col_", false)]
    [InlineData("Obstacle_col_wood", false)]
    public void GroundMaterialIsRecognisedByItsName(string name, bool isGround) =>
        Assert.Equal(isGround, TrackMeshColliderToMaterial.IsGroundMaterial(name));

    private static Material Make(string name, bool isGround)
    {
        var material = new Material(BuiltInShaders.Surface) { Name = name };
        material.SetFloat("IsGround", isGround ? 1f : 0f);
        return material;
    }
}
