/*
 * On its first frame, creates two empty place objects, one over an inventory slot and one over the
 * first deck slot, and lets the animation run between them. Does nothing if the inventory's
 * tutorial places aren't available. The place objects are removed together with the component.
 */
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Moves a card from the parts list to the first slot of the deck, to show the player how to equip a part.</summary>
public sealed class TriggerEquipPartAnim : Component
{
    [Authored]
    internal TranslationAnimation _animation = null!;

    private Transform? _startTransform;
    private Transform? _endTransform;

    public Transform SpawnTransformOver(Transform target)
    {
        var place = new SceneObject("Place");
        place.Transform.SetParent(Transform.Parent, keepWorldPlace: false);
        place.Transform.Position = target.GetComponentInParent<Canvas>() is not null ? target.Position : Vector3.Zero;
        return place.Transform;
    }

    protected override void OnFirstFrame()
    {
        if (RnDInventoryFTE.TryGetInstance is not { } places)
            return;
        _endTransform = SpawnTransformOver(places.FirstDeckSlot);
        // Without an inventory slot, the start is placed over the end marker, so there is still a
        // valid start.
        _startTransform = SpawnTransformOver(places.GetFirstInventorySlot() ?? _endTransform);
        _animation.Animate(_startTransform, _endTransform);
    }

    protected override void OnDestroy()
    {
        // The places are siblings of this object, not children, so they must be destroyed
        // separately.
        ReadOnlySpan<Transform?> places = [_startTransform, _endTransform];
        foreach (Transform? place in places)
            if (place != null)
                Destroy(place.SceneObject);
    }
}
