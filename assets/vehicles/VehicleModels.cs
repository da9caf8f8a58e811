namespace Zorvik.Assets;

/// <summary>The cars of the series, each a template in a bundle of its own.</summary>
internal sealed class VehicleModels : ContentPiece
{
    private static readonly (string Name, Color Paint, Color Trim)[] _cars =
    [
        ("signal", Palette.Signal, Palette.Paper),
        ("sea", Palette.Sea, Palette.Sun),
        ("plum", Palette.Plum, Palette.Paper),
    ];

    public override void Build(ContentOutput content)
    {
        Material bodywork = content.From<VehicleMaterials, Material>(VehicleMaterials.Bodywork);
        foreach ((string name, Color paint, Color trim) in _cars)
        {
            var car = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer));
            car.GetComponent<MeshFilter>()!.SharedMesh = SingleSeater.Body(paint, trim).Build(name);
            car.GetComponent<MeshRenderer>()!.SharedMaterial = bodywork;
            content.Bundle($"vehicles/models/{name}", car);
        }
    }
}
