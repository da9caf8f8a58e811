namespace Zorvik.Assets.Cars;

/// <summary>The parts of the cars in the catalog. Each part has a bundle for each level of detail.</summary>
internal sealed class CarParts : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        var materials = new CarMaterials(content, content.From<VehicleMaterials, Material>(VehicleMaterials.Paint));
        content.Bundle(BundlePaths.CarShade, CarShade.Build());
        foreach (CarPlan car in VehicleModels.Cars)
        {
            SceneObject nodes = CarHierarchy.Build(car.Name);
            EngineCover.MakeOpenable(nodes.FindRequired($"Bundle/{CarHierarchy.CoverFrame}"), content);
            content.Bundle(BundlePaths.CarHierarchies + car.Name, nodes);
            foreach (CarPartPlan plan in CarPartPlan.All)
            {
                for (int level = 0; level < CarPartPlan.Levels; level++)
                {
                    var part = new SceneObject(plan.Name);
                    foreach (CarPiece piece in plan.Pieces)
                        materials.Show(part, car, piece, level);
                    if (part.Transform.ChildCount > 0)
                        content.Bundle($"{plan.PathOf(car.Name)}_res{level}", part);
                }
            }
        }
    }
}
