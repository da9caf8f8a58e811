/*
 * Keeps a badge with the number of new parts in one category. Refresh counts them in the profile,
 * while Increment and Decrement adjust the last count without reading it. All of them end in Show,
 * which stores the count and hides the badge at zero.
 */
namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Shows the number of new parts in a category.</summary>
public sealed class RnDNotification : Component
{
    private const int CurrentDeck = -1;

    [Authored]
    internal SceneObject _newStuffSceneObject = null!;

    [Authored]
    internal Label _newStuffCounterText = null!;

    [Authored]
    internal PartCategory _category;

    private IRnDProfile? _profile;
    private int _count;

    public PartCategory Category => _category;

    public void Init(IRnDProfile profile)
    {
        _profile = profile;
        Refresh();
    }

    public void Refresh()
    {
        if (_profile is { } profile)
        {
            // The inventory holds mixed categories, hence the category test. Parts without a
            // description aren't counted.
            _count = profile
                .GetPerfSlots(_category, CurrentDeck)
                .Concat(profile.Inventory)
                .Count(slot => slot.Part is { IsNew: true, Description: not null } part && part.Category == _category);
        }
        Show(_count);
    }

    public void Increment() => Show(_count + 1);

    public void Decrement() => Show(_count - 1);

    private void Show(int count)
    {
        // A Decrement at 0 gives -1, which is stored as 0, so the next Increment shows 1.
        _count = Math.Max(0, count);
        _newStuffSceneObject.SetActive(_count > 0);
        _newStuffCounterText.Text = $"{_count}";
    }
}
