/*
 * Keeps cards in two lists, unused and in use, and moves them between the lists instead of
 * creating and destroying them. Waking fills the first list in chunks. Acquiring takes a card from
 * its front, making another chunk if it is empty, and releasing puts the card back at its end
 * under the pool's own anchor.
 */
namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>A pool of cards, which are reused while the player browses.</summary>
public sealed class RnDPartsPool : Singleton<RnDPartsPool>
{
    [Authored]
    internal PerformancePartUI _partTemplate = null!;

    [Authored]
    internal int _allocationChunksSize = 8;

    [Authored]
    internal int _initialChunksCount = 4;

    /// <summary>Parent of the unused cards.</summary>
    [Authored]
    internal UiRect _availablePartsAnchor = null!;

    private readonly List<PerformancePartUI> _availableParts = [];
    private readonly List<PerformancePartUI> _usedParts = [];
    private int _partCounter;

    /// <param name="isInSight">If false, the caller shows the content later.</param>
    public static PerformancePartUI AcquirePart(Transform parent, bool isInSight = true) => Instance.Acquire(parent, isInSight);

    /// <summary>
    /// Does nothing if the pool no longer exists, so cards may be released during shutdown.
    /// </summary>
    public static void ReleasePart(PerformancePartUI card) => TryGetInstance?.Release(card);

    protected override void OnWake()
    {
        base.OnWake();
        // With the default values this makes 4 * 8 = 32 inactive cards.
        Make(_initialChunksCount);
    }

    protected override void OnDestroy()
    {
        // Cards in use sit under other parents, so they must be destroyed one by one. Some may
        // already be gone along with their parent.
        foreach (PerformancePartUI card in _availableParts.Concat(_usedParts))
            if (card != null)
                Destroy(card.SceneObject);
        _availableParts.Clear();
        _usedParts.Clear();
        base.OnDestroy();
    }

    private PerformancePartUI Acquire(Transform parent, bool isInSight)
    {
        if (_availableParts.Count == 0)
            Make(1);
        PerformancePartUI card = _availableParts[0];
        _availableParts.RemoveAt(0);
        _usedParts.Add(card);
        card.Transform.SetParent(parent);
        // Set before Reset and activation, so that both already see the right visibility.
        card.IsVisibleInList = isInSight;
        card.Reset();
        card.SceneObject.SetActive(true);
        return card;
    }

    /// <summary>Ignores cards that aren't in use.</summary>
    private void Release(PerformancePartUI card)
    {
        // Remove comes first, so that a destroyed card also leaves the list. A second release
        // finds nothing to remove, which keeps a card from entering the unused list twice.
        if (!_usedParts.Remove(card) || card == null)
            return;
        _availableParts.Add(card);
        card.SceneObject.SetActive(false);
        card.Transform.SetParent(_availablePartsAnchor);
        card.OnPartReleased();
    }

    private void Make(int chunks)
    {
        for (int i = 0; i < chunks * _allocationChunksSize; i++)
        {
            PerformancePartUI card = Clone(_partTemplate, _availablePartsAnchor);
            card.SceneObject.SetActive(false);
            card.Name = $"Performance Part #{_partCounter++}";
            _availableParts.Add(card);
        }
    }
}
