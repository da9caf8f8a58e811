namespace Zorvik.Assets;

/// <summary>What all cars are made of, in one bundle that theirs depend on.</summary>
internal sealed class VehicleMaterials : ContentPiece
{
    public const string Bodywork = "bodywork";

    public override void Build(ContentOutput content)
    {
        var bodywork = new Material(BuiltInShaders.Surface) { Name = Bodywork };
        bodywork.SetFloat("_Gloss", 0.75f);
        bodywork.SetFloat("_Shine", 0.3f);
        content.Bundle("vehicles/materials").Add(Bodywork, bodywork);
    }
}
