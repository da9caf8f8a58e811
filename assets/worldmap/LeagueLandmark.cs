/*
 * Builds the league's arena on the world map and writes it as three bundles: one under
 * construction, one finished and one that plays the opening. Make produces the mesh for each of
 * them, and the share that is built decides between a crane and flags. MakeOpening starts from the
 * finished version, adds confetti through AddConfetti and wires up an animator that waits for a
 * trigger. It looks up the walls and the decor component in the object that Make returned, so both
 * must keep existing there.
 */
using Map;
using Zorvik.Assets.Effects;
using Zorvik.Assets.Ui;

namespace Zorvik.Assets.WorldMap;

/// <summary>The arena of the league: a building site until the player has enough stars, then a finished arena with flags.</summary>
internal sealed class LeagueLandmark : ContentPiece
{
    // Names of the confetti effects for the arena's opening. The graphics quality determines which effect is shown.
    public const string LightConfetti = "Some scraps";
    public const string HeavyConfetti = "Many scraps";

    /// <summary>
    /// 18 divides by 2 and by 3, so the two colours still alternate where the ring closes, and the
    /// flags, one on each third pillar, are evenly spread.
    /// </summary>
    private const int Pillars = 18;
    private const float Radius = 6f;
    private const float Height = 3.2f;

    public override void Build(ContentOutput content)
    {
        content.Bundle($"{MapDecorLeagueOperation.Folder}/Locked", Make("Building site", built: 0.45f));
        content.Bundle($"{MapDecorLeagueOperation.Folder}/Unlocked", Make("Arena", built: 1f));
        content.Bundle($"{MapDecorLeagueOperation.Folder}/Animated", MakeOpening());
    }

    private static SceneObject Make(string name, float built)
    {
        Vector3 place = Catalogs.MapRecords.LeaguePlace;
        var arena = new MeshBuilder { Color = Color.FromHex(0xE9ECF4) };
        float foot = MapLand.HeightAt(place.X, place.Z);
        arena.Add(Shapes.Cylinder(Radius + 1.2f, 0.8f, 36), Matrix4x4.Translate(Vector3.Up * 0.2f));
        // The cast rounds down: 18 * 0.45 is 8.1, so pillars 0 to 7 get the full height of 3.2 and
        // the other ten are stubs of 0.8.
        int raised = (int)(Pillars * built);
        for (int i = 0; i < Pillars; i++)
        {
            Quaternion turn = Quaternion.Euler(0f, i * 360f / Pillars, 0f);
            float height = i < raised ? Height : Height * 0.25f;
            arena.Color = i % 2 == 0 ? Color.FromHex(0xF7F8FC) : Color.FromHex(0x7A5CE0);
            // Half the height plus 0.5 keeps the feet level: full pillars are centred at 2.1 and
            // stubs at 0.9. The turn is applied twice, to carry the pillar round the ring and to
            // make it face outwards.
            arena.Add(
                Shapes.Box(1.5f, height, 0.7f, 0.08f),
                Matrix4x4.Compose(turn * new Vector3(0f, height * 0.5f + 0.5f, Radius), turn, Vector3.One)
            );
            if (built < 1f || i % 3 != 0)
                continue;
            arena.Color = UiStyle.Gold;
            arena.Add(Shapes.Box(0.9f, 0.55f, 0.06f), Matrix4x4.Compose(turn * new Vector3(0.5f, height + 2f, Radius), turn, Vector3.One));
            // The pole is centred at 4.5 and 2 long, so it begins at 3.5, inside the pillar that
            // ends at 3.7, and no gap shows.
            arena.Add(Shapes.Box(0.08f, 2f, 0.08f), Matrix4x4.Compose(turn * new Vector3(0f, height + 1.3f, Radius), turn, Vector3.One));
        }
        if (built < 1f)
        {
            // A crane shows that the arena is under construction.
            arena.Color = UiStyle.Gold;
            arena.Add(Shapes.Box(0.4f, 9f, 0.4f), Matrix4x4.Translate(new Vector3(1f, 4.8f, 1f)));
            arena.Add(Shapes.Box(9f, 0.35f, 0.35f), Matrix4x4.Compose(new Vector3(3f, 9f, 1f), Quaternion.Euler(0f, 25f, 0f), Vector3.One));
        }
        var root = new SceneObject(name);
        // The mesh is modelled around the origin; only this child is moved onto the land.
        // MakeOpening finds it by the name "Arena".
        root.Child("Arena", place with { Y = foot }).WithMesh(arena.Build(name), MapLand.Matte(name, 0.15f));
        root.With<LeagueDecor>();
        return root;
    }

    /// <summary>Creates the arena that rises from its foundations, with confetti above it.</summary>
    private static SceneObject MakeOpening()
    {
        SceneObject root = Make("Opening arena", built: 1f);
        LeagueDecor decor = root.GetComponent<LeagueDecor>()!;
        Transform walls = root.Transform.Find("Arena")!;
        // Placed beside the walls and not under them, because the animation squashes the walls and
        // would squash the confetti as well.
        Transform party = root.Child("Party", walls.LocalPosition + Vector3.Up).Deactivate().Transform;
        foreach ((string name, int count) in new[] { (LightConfetti, 90), (HeavyConfetti, 220) })
        {
            SceneObject scraps = AddConfetti(party, name, UiStyle.Gold, count).SceneObject.Deactivate();
            AddConfetti(scraps.Transform, "Others", Color.FromHex(0x7A5CE0), count);
        }
        var low = new Vector3(1f, 0.25f, 1f);
        AnimationClip site = new ClipBuilder("Site", decor)
            .Change(walls, Animated.LocalScale, low, low, 0.01f)
            .Change(party, Animated.IsActive, 0f, 0f, 0.01f);
        // The walls grow from a quarter of their height within 3 seconds. The confetti is switched
        // on at 1.6 seconds, while they are still rising.
        AnimationClip opens = new ClipBuilder("Opens", decor)
            .Change(walls, Animated.LocalScale, low, Vector3.One, 3f)
            .At(1.6f)
            .Change(party, Animated.IsActive, 0f, 1f, 0.1f);
        AnimationClip isOpen = new ClipBuilder("Open", decor)
            .Change(walls, Animated.LocalScale, Vector3.One, Vector3.One, 0.01f)
            .Change(party, Animated.IsActive, 1f, 1f, 0.01f);
        var animator = root.AddComponent<Animator>();
        // "Open" is both the trigger that starts the opening and the state that follows it. The
        // trigger must match the name in _triggerNames below.
        animator._controller = new AnimatorBuilder("Arena")
            .Trigger("Open")
            .State("Site", site)
            .To("Opening")
            .When("Open")
            .State("Opening", opens)
            .To("Open")
            .WithExitTime(1f)
            .State("Open", isOpen);
        decor._templateUnlocking = true;
        decor._animators = [animator];
        decor._triggerNames = ["Open"];
        return root;
    }

    /// <summary>Adds confetti that is thrown up from the arena and sinks slowly.</summary>
    private static ParticleSystem AddConfetti(Transform parent, string name, Color color, int count)
    {
        ParticleSystem scraps = ParticleRecipes.Grass(name, color);
        scraps.Transform.SetParent(parent, keepWorldPlace: false);
        // Only the outer confetti is turned upwards. "Others" hangs below it and inherits the
        // turn, so a second one would point it the wrong way.
        if (name is LightConfetti or HeavyConfetti)
            scraps.Transform.LocalRotation = Quaternion.Euler(-90f, 0f, 0f);
        scraps._loops = false;
        scraps._duration = 2f;
        scraps._rate = count * 0.25f;
        // Leaves room for the burst and the steady flow: with a count of 90, the burst gives 90
        // and 2 seconds at 22.5 give 45, so 135 of 180.
        scraps._maxParticles = 2 * count;
        scraps._bursts.Add(new ParticleBurst(0f, count));
        scraps._startLifetime = new(2.6f, 4.6f);
        scraps._startSpeed = new(7f, 15f);
        scraps._startSize = new(0.55f, 1f);
        scraps._angle = 24f;
        scraps._radius = Radius * 0.8f;
        scraps._gravity = 0.45f;
        scraps._drag = 1.1f;
        scraps.SetStartColors(color, Color.Lerp(color, Color.White, 0.35f));
        return scraps;
    }
}
