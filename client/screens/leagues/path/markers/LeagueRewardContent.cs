/*
 * Hands out the slots for a league's rewards and shows as many as are used. A slot can be filled
 * while it is still inactive, so SetRewardLayout may follow once the number of rewards is known.
 */
namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The slots for the rewards of a league.</summary>
public sealed class LeagueRewardContent : Component
{
    [Authored]
    internal List<UiRect> _rewardLayouts = [];

    /// <summary>Contains all slots except the first.</summary>
    [Authored]
    internal SceneObject? _bottomVerticalLayoutObject;

    [Authored]
    internal int _activeRewardLayoutCount = 2;

    public void SetRewardLayout(int rewardNumber)
    {
        _activeRewardLayoutCount = rewardNumber;
        for (int i = 0; i < _rewardLayouts.Count; i++)
            _rewardLayouts[i].SceneObject.SetActive(i < rewardNumber);
        // The first slot lies outside this object, so a single reward doesn't need it.
        if (_bottomVerticalLayoutObject != null)
            _bottomVerticalLayoutObject.SetActive(rewardNumber > 1);
    }

    public UiRect? GetRewardContainer(int index)
    {
        if (index >= 0 && index < _rewardLayouts.Count)
            return _rewardLayouts[index];
        Logger.LogWarning(nameof(LeagueRewardContent), $"Tried to access out of range reward slot ({index} of {_rewardLayouts.Count})");
        return null;
    }
}
