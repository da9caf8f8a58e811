/*
 * Lines up the landmarks from left to right, each in a slot as wide as its table entry says. The
 * table pairs a name and a width with a function that writes the shape into mesh builders, and the
 * loop turns those builders into scene objects. The camera distance follows from the sum of the
 * widths, so the list must be filtered before that sum is taken.
 */
using Zorvik.Assets;
using Zorvik.Assets.Circuits;

namespace Zorvik.Visual.World;

/// <summary>The landmarks beside the circuits, without a circuit.</summary>
public sealed class LandmarkModels : VisualScene
{
    public override string Shows => "the landmarks beside the circuits, from the castle to the viaduct";
    public override string Variables => "LOOK_LANDMARK=Castle: only this one";

    public override void Build()
    {
        Daylight.Create(40f, 30f);
        var landscape = new Landscape { Rock = Color.FromHex(0x8E8078) };
        (string Name, float Width, Action<Model, MeshBuilder, Model> Add)[] models =
        [
            ("Castle", 110f, (solid, _, lit) => Castle.Add(solid, lit, landscape)),
            ("Waterfall", 130f, (solid, moving, _) => Waterfall.Add(solid, solid, moving, landscape)),
            ("Harbour", 210f, (solid, _, lit) => Harbour.Add(solid, lit)),
            ("SkiJump", 200f, (solid, _, lit) => SkiJump.Add(solid, lit, landscape)),
            ("CableBridge", 420f, (solid, _, lit) => CableBridge.Add(solid, lit)),
            ("Viaduct", 340f, (solid, moving, _) =>
            {
                Viaduct.Add(solid, landscape);
                // The train goes into the moving builder with an identity matrix, so it shares the
                // viaduct's coordinates.
                Viaduct.AddTrain(new Model(moving, Matrix4x4.Identity));
            }),
            ("Windmill", 40f, (solid, moving, lit) =>
                Windmill.Add(solid, new Model(moving, Matrix4x4.Translate(Vector3.Up * Windmill.Hub)), lit, landscape)
            ),
            ("Farm", 50f, (solid, _, lit) => Farm.Add(solid, lit)),
            ("Lighthouse", 30f, (solid, _, lit) => Lighthouse.Add(solid, lit)),
            ("RadioDish", 50f, (solid, _, lit) => RadioDish.Add(solid, lit)),
            ("Watchtower", 50f, (solid, _, lit) => Castle.AddWatchtower(solid, lit, landscape)),
            ("Church", 40f, (solid, _, lit) => Church.Add(solid, lit, landscape)),
        ];
        // The name must match exactly, including its case. An unknown name leaves an empty list,
        // so the total is 0 and the ground stands alone.
        if (Environment.GetEnvironmentVariable("LOOK_LANDMARK") is { } name)
            models = [.. models.Where(model => model.Name == name)];
        float total = models.Sum(static model => model.Width);
        // Centres the row on X = 0. All twelve widths add up to 1670, so the row starts at -835
        // and the castle's centre is at -835 + 55 = -780.
        float left = -total * 0.5f;
        AddCamera(new Vector3(total * 0.12f, 20f + total * 0.13f, -total * 0.85f), new Vector3(0f, 25f, 0f)).FarPlane = 6000f;
        Add("Ground", Shapes.Plane(6000f, 6000f), Paint(Palette.Grass, shine: 0f), default);
        foreach ((string title, float width, var add) in models)
        {
            MeshBuilder solid = new();
            MeshBuilder moving = new();
            // Both models start at the origin, and the slot's position is applied later to the
            // finished objects. The builder for the lit parts isn't kept, so nothing written to it
            // is shown.
            add(new Model(solid, Matrix4x4.Identity), moving, new Model(new MeshBuilder(), Matrix4x4.Identity));
            Vector3 place = Vector3.Right * (left + width * 0.5f);
            left += width;
            Add(title, solid.Build(title), Paint(Color.White, shine: 0.05f), place);
            // Landmarks without moving parts leave this builder empty and get no second object.
            if (moving.VertexCount > 0)
                Add($"{title}, moving", moving.Build(title), Paint(Color.White, shine: 0.05f), place);
        }
    }
}
