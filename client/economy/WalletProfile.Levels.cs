/*
 * Keeps levels, VIP levels and points in fields of their own, apart from the wallet's balances.
 * The level setters filter out equal values and leave the rest to the Change methods, which assign
 * without comparing. Level and XP changes reach listeners through two events, while VIP changes
 * are stored quietly.
 */
using Analytics;
using Zorvik.Common.Player;
using Zorvik.GameManagement;

// Levels and points that the game doesn't use. The player's level depends on the currency `XP` instead.
public sealed partial class WalletProfile
{
    private Listeners<PlayerUIntChangedEvent> _playerLevelChangedEvent;
    private Listeners<PlayerUIntChangedEvent> _playerXPChangedEvent;
    private uint _experiencePoints;
    private uint _vipPoints;
    private uint _level;
    private uint _vipLevel;

    public event PlayerUIntChangedEvent PlayerLevelChanged
    {
        add => _playerLevelChangedEvent.Add(value);
        remove => _playerLevelChangedEvent.Remove(value);
    }

    public event PlayerUIntChangedEvent PlayerXPChanged
    {
        add => _playerXPChangedEvent.Add(value);
        remove => _playerXPChangedEvent.Remove(value);
    }

    public uint _ExperiencePoints => _experiencePoints;
    public uint _VIPPoints => _vipPoints;

    public uint _Level
    {
        get => _level;
        set
        {
            if (value != _level)
                ChangeLevel(value);
        }
    }

    public uint _VIPLevel
    {
        get => _vipLevel;
        set
        {
            if (value != _vipLevel)
                ChangeVIPLevel(value);
        }
    }

    /// <summary>
    /// Can be called directly, and then raises the event even for an unchanged level; only the
    /// `_Level` setter filters that out.
    /// </summary>
    public void ChangeLevel(uint newLevel)
    {
        // Must be computed before the assignment below. Going from 4 to 5 raises the event and
        // reports the level-up, while going from 5 to 3 only raises the event.
        bool isHigher = newLevel > _level;
        _level = newLevel;
        Utils.InvokeEach(_playerLevelChangedEvent.Alive, handler => handler(newLevel));
        if (isHigher)
        {
            AnalyticsManager
                .TryGetInstance?.GetService<UserService>()
                ?.LevelUp(IPlayerProfileGameContext.GetAnalyticsPlayerData(), (int)newLevel);
        }
    }

    /// <param name="silent">Whether to change the points without raising the event.</param>
    public void SetExperiencePoints(uint value, bool silent)
    {
        // An equal value ends the call here, so no event follows even if silent is false.
        if (value == _experiencePoints)
            return;
        _experiencePoints = value;
        if (!silent)
            _playerXPChangedEvent.Alive?.Invoke(value);
    }

    public void SetVIPPoints(uint value, bool silent) => _vipPoints = value;

    public void ChangeVIPLevel(uint newLevel) => _vipLevel = newLevel;

    /// <summary>Raises all events again.</summary>
    public void _DebugGodModeChanged()
    {
        RaiseWalletChanged(silent: false);
        // Listeners get the level and XP from the helper, not from this class's fields, which stay
        // as they are.
        Utils.InvokeEach(_playerLevelChangedEvent.Alive, handler => handler(QuorPlayerHelper.GetCurrentLevel()));
        _playerXPChangedEvent.Alive?.Invoke(QuorPlayerHelper.GetCurrentXP());
    }
}
