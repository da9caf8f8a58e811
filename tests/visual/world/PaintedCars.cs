/*
 * Shows the catalog's first car four times in a slanting row, each time with another surface. For
 * each copy, Build clones the bare hierarchy and lets Fit hang the parts on it. Painting comes
 * last because it goes through the renderers, and those of the parts exist only after fitting.
 */
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Common;

namespace Zorvik.Visual.World;

/// <summary>The same car with four different surfaces. Each car is assembled from its parts.</summary>
public sealed class PaintedCars : VisualScene
{
    public override string Shows => "a car assembled from the catalog's parts: with its livery, with bright and matte paint, and in carbon";
    public override bool NeedsContent => true;

    public override void Build()
    {
        Daylight.Create(40f, 150f);
        AddCamera(new Vector3(4f, 3.6f, 6.4f), new Vector3(-2.6f, 0f, -1f)).FieldOfView = 44f;
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        VehicleCatalogData catalog = VehicleRecords.Build();
        Description car = catalog.Descriptions.Values.First();
        for (int place = 0; place < 4; place++)
        {
            SceneObject shown = EngineObject.Clone(LoadShipped<SceneObject>(BundlePaths.CarHierarchies + car.Name));
            shown.Transform.Position = new Vector3(place * -2.6f, 0f, place * -1.2f);
            foreach (PartDescription part in car.PartDescriptions)
                Fit(shown, part, catalog.PartTypes[part.PartTypeUID].PartParenting!);

            var paint = new PaintBodyPrimarySettings { ColorA = Palette.Leaf, ColorB = Palette.Night };
            // The first car keeps the default mode of the settings. Cars 1 to 3 take the modes
            // with the values 0 to 2.
            if (place > 0)
                paint.Mode = (PaintMode)(place - 1);
            foreach (Renderer renderer in shown.GetComponentsInChildren<Renderer>())
            {
                // Carbon is switched on directly in the material, so the two colours are not
                // applied to that car.
                if (paint.Mode != PaintMode.Carbon)
                    paint.TryApplySettings(renderer);
                else
                    IPaintSettingsMode.EnableMode(PaintMode.Carbon, renderer.Material!);
                if (place == 0)
                    renderer.Material!.SetTexture("_TatooTex", LoadShipped<Texture>(car.DecalDescriptions[0].TextureBundlePath));
            }
        }
    }

    /// <summary>
    /// Moves the pieces named by the parenting rules from a clone of the part to their hotspots on
    /// the car.
    /// </summary>
    private void Fit(SceneObject car, PartDescription part, PartTypeParenting parenting)
    {
        SceneObject pieces = EngineObject.Clone(LoadShipped<SceneObject>($"{part.BundlePath}_res0"));
        foreach (ParentingRule rule in parenting.ParentingRules)
        {
            // The piece keeps its local placement and so lands at the hotspot, wherever the car
            // stands.
            pieces
                .Transform.FindChildRecursively(rule.BundleRootTransformName, allowIncompleteName: true)!
                .SetParent(car.Transform.FindChildRecursively(rule.ParentHotspotName, allowIncompleteName: true), keepWorldPlace: false);
        }
        // Pieces that were moved now belong to the car and survive. Only the emptied clone and
        // what no rule named are destroyed.
        EngineObject.DestroyNow(pieces);
    }
}
