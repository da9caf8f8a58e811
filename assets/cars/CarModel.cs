namespace Zorvik.Assets.Cars;

/// <summary>A whole car in its own livery as one sees it from near, for painted pictures.</summary>
internal static class CarModel
{
    /// <param name="sheet">In place of its own livery.</param>
    public static SceneObject Build(CarPlan plan, ContentOutput content, Texture? sheet = null)
    {
        Material paint = VehicleMaterials.Make(VehicleMaterials.Paint, 0.8f, 0.32f);
        paint.MainTexture = sheet ?? LiverySheet.Paint(plan.Livery);
        var materials = new CarMaterials(content, paint);
        SceneObject car = CarHierarchy.Build(plan.Name);
        // Lamps are off, and their glow would be painted.
        foreach (CarPiece piece in CarPartPlan.All.SelectMany(static part => part.Pieces).Where(static piece => piece.Skin != CarSkin.Lamps))
            materials.Show(car.Transform.FindChildRecursively(piece.Node, allowIncompleteName: false)!.SceneObject, plan, piece, level: 0);
        return car;
    }
}
