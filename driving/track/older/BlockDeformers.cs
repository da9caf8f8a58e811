/*
 * Turns the names of a template's objects into deform settings, and registers the deformers of an
 * older track. TryRead fills in one BlockModel from the words in its name. Where no word decides,
 * many settings come from the parent, so a parent must be read before its children. ReadPart and
 * ReadPivot work on the same model, and their order matters because later steps can replace
 * earlier results.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>The deformers of an older track. Words in a model's name determine how the model and its children are deformed.</summary>
public sealed class BlockDeformers : TrackNetwork.BlockDeformers
{
    public override bool TryRead(BlockModel model, SceneObject sceneObject, BlockModel? parentModel)
    {
        model._SetSceneObject(sceneObject);
        model.IsLocator = model.NoChildren = Has("LOCATOR") || Has("locator");
        // A shadow mesh is kept out of merging. Its children take over NotMergeable, but this
        // branch doesn't give them AmbiantOccluder.
        if (Has("ShadowMesh"))
            model.SetFlag(DeformFlags.AmbiantOccluder | DeformFlags.NotMergeable);
        else
            model.NotMergeable = parentModel is { NotMergeable: true };
        model.IsLocatorChild = parentModel is { IsLocator: true } or { IsLocatorChild: true };
        model.LocWater = Has("LOCKWATER") || parentModel is { LocWater: true };
        model.Objects = Has("OBJECTS") || parentModel is { Objects: true };
        model.DeformLocation =
            Has("LEFT") ? DeformLocation.Left
            : Has("RIGHT") ? DeformLocation.Right
            : parentModel?.DeformLocation ?? DeformLocation.Undefined;
        // Must follow the choice of the location, because a plain road replaces it: ROAD_LEFT is
        // first Left, then LeftRight.
        ReadPart();
        ReadPivot();
        model.Collision = model.Name.EndsWith("_COL", StringComparison.Ordinal) || parentModel is { Collision: true };
        if (Has("INDEFORMABLE") || parentModel is { NotDeformable: true })
            model.MakeRigid();
        if (sceneObject.GetComponent<TrackAnimationTrigger>() is not null)
            model.SetFlag(DeformFlags.Animated | DeformFlags.NoChildren);
        model.ReadRenderer(this);
        if (model.IsLocator && TrackNetwork.BlockLocators.GetBankName(model.Name, out string? bankName))
            model.BankName = bankName;
        return true;

        void ReadPart()
        {
            // The longer words are tested first, because ROADSIDE and ROAD_TRANSITION also contain
            // ROAD. ROADSIDE_LEFT therefore becomes RoadSide and stays Left.
            if (Has("ROADSIDE"))
            {
                model.DeformPart = DeformPart.RoadSide;
                model.Scale = Has("SCALE_ROADSIDE");
            }
            else if (Has("ROAD_TRANSITION"))
            {
                model.DeformPart = DeformPart.Road;
                model.Transition = true;
            }
            else if (Has("ROAD"))
            {
                model.DeformPart = DeformPart.Road;
                model.DeformLocation = DeformLocation.LeftRight;
            }
            else if (Has("EXTRA"))
                model.DeformPart = DeformPart.Extra;
            else if (parentModel is null)
                model.DeformPart = DeformPart.Side;
            else
            {
                // Reached only without a part word. A child named ROAD below a ROAD_TRANSITION
                // therefore doesn't take over Transition.
                model.DeformPart = parentModel.DeformPart;
                model.Transition = parentModel.Transition;
                model.Scale = parentModel.Scale;
            }
        }

        void ReadPivot()
        {
            // INDEFORMABLE contains DEFORM, so such a model also gets false here, before MakeRigid
            // is called.
            if (Has("DEFORM") || Has("SCALE_ROADSIDE"))
                model.Pivot = false;
            else if (Has("PIVOT"))
                model.Pivot = true;
            else if (Has("LOCKY"))
                model.SetFlag(DeformFlags.LockY | DeformFlags.Pivot);
            else if (!Has("ROAD") && parentModel is not null)
            {
                model.Pivot = parentModel.Pivot;
                model.LockY = parentModel.LockY;
            }
        }

        // Case matters, and a word counts anywhere in the name, even inside a longer word.
        bool Has(string word) => model.Name.Contains(word, StringComparison.Ordinal);
    }

    protected override void AddDeformers()
    {
        Add<ElectricalPolesDeformer>();
        if (TrackTools.EditorMode)
            Add<SplineDeformer>();
        Add<BillboardPivotDeformer>();
        Add<CollidersPivotDeformer>();
        Add<MeshCollidersDeformer>();
        Add<AnimationPivotDeformer>();
        Add<MeshesPivotDeformer>();
        Add<MeshesRendererDeformer>();
        if (TrackTools.EditorMode)
            Add<LightPivotDeformer>();
        Add<LocatorDeformer>();
    }
}
