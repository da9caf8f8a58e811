using Zorvik.Graphics;

namespace Zorvik.Assets;

/// <summary>What all cars are made of, in one bundle that theirs depend on.</summary>
internal sealed class VehicleMaterials : ContentPiece
{
    public const string Bodywork = "bodywork", Wheel = "Car_ow_Wheel", SteeringWheel = "SteeringWheel";

    /// <summary>Shows whatever paint and livery a car has.</summary>
    public const string Paint = "Car_osp_Body";

    public override void Build(ContentOutput content)
    {
        BundleWriter bundle = content.Bundle("vehicles/materials");
        bundle.Add(Bodywork, Make(Bodywork, 0.55f, 0.25f));
        bundle.Add(Wheel, Make(Wheel, 0.35f, 0.16f));
        bundle.Add(SteeringWheel, Make(SteeringWheel, 0.4f, 0.2f));
        Material paint = Make(Paint, 0.8f, 0.32f);
        paint.Shader = Shader.Find(GameShaders.CarBody)!;
        bundle.Add(Paint, paint);
    }

    public static Material Make(string name, float gloss, float shine)
    {
        var material = new Material(BuiltInShaders.Surface) { Name = name };
        material.SetFloat("_Gloss", gloss);
        material.SetFloat("_Shine", shine);
        return material;
    }
}
