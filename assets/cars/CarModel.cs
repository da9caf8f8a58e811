namespace Zorvik.Assets.Cars;

/// <summary>A complete car in its own livery with the highest detail, for rendered images.</summary>
internal static class CarModel
{
    /// <param name="sheet">A livery texture that replaces the car's own.</param>
    public static SceneObject Build(CarPlan plan, ContentOutput content, Texture? sheet = null)
    {
        Material paint = VehicleMaterials.Make(VehicleMaterials.Paint, 0.8f, 0.32f);
        paint.MainTexture = sheet ?? LiverySheet.Paint(plan.Livery);
        var materials = new CarMaterials(content, paint);
        SceneObject car = CarHierarchy.Build(plan.Name);
        // Leave out the lamps. They are off, but the image would show their glow.
        IEnumerable<CarPiece> pieces = CarPartPlan.All.SelectMany(static part => part.Pieces);
        foreach (CarPiece piece in pieces.Where(static piece => piece.Skin != CarSkin.Lamps))
            materials.Show(car.Transform.FindChildRecursively(piece.Node, allowIncompleteName: false)!.SceneObject, plan, piece, level: 0);
        return car;
    }
}
