using Zorvik.Driving;

namespace Zorvik.Assets.Cars;

/// <summary>Puts a whole car together, in its own livery. Each mesh ends in its level of detail.</summary>
internal sealed class CarModel(CarPlan plan, ContentOutput content)
{
    /// <summary>How high the car stands in the picture, at least, for each level.</summary>
    private static readonly float[] _heights = [0.2f, 0.07f, 0.004f];

    private readonly CarMaterials _materials = new(content, PaintOf(plan.Livery));

    public SceneObject Build()
    {
        SceneObject car = CarHierarchy.Build(plan.Name);
        List<Renderer>[] levels = [.. _heights.Select(static _ => new List<Renderer>())];
        foreach (CarPiece piece in CarPartPlan.All.SelectMany(static part => part.Pieces))
        {
            SceneObject node = car.Transform.FindChildRecursively(piece.Node, allowIncompleteName: false)!.SceneObject;
            for (int level = 0; level < levels.Length; level++)
                if (_materials.Show(node, plan, piece, level) is { } shown) levels[level].Add(shown);
        }
        LodGroup group = car.Has<LodGroup>();
        group.SetLods([.. levels.Select(static (renderers, level) => new Lod(_heights[level], [.. renderers]))]);
        group.RecalculateBounds();
        return car;
    }

    public static Material PaintOf(Livery livery, float fineness = 1f)
    {
        Material paint = VehicleMaterials.Make($"{TeamColors.Paint}{livery.Team}", 0.8f, 0.32f);
        paint.MainTexture = LiverySheet.Paint(livery, fineness);
        return paint;
    }
}
