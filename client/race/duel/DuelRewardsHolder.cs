using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Race;

/// <summary>
/// The results that the duel server sends: both players' times, how the duel ended, and the rewards. Rewards are credited once, even if the server
/// repeats them.
/// </summary>
public sealed class DuelRewardsHolder : IRewardsHolder
{
    /// <summary>A reward that hasn't been received yet.</summary>
    private const int Unknown = -1;

    private Listeners<Action> _elementUpdated;

    public event Action ElementUpdated
    {
        add => _elementUpdated.Add(value);
        remove => _elementUpdated.Remove(value);
    }

    // Times in ticks of 100 ns. 0 means that the time isn't known yet. A negative value means that there will be none.
    public long[] PlayerSectorTicks { get; private set; } = new long[KivoConstants.DUEL_SECTORS_COUNT];
    public long[] OpponentSectorTicks { get; private set; } = new long[KivoConstants.DUEL_SECTORS_COUNT];
    public long PlayerChronoTicks { get; private set; }
    public long OpponentChronoTicks { get; private set; }

    /// <summary>Whether the player has crashed, and therefore can't win.</summary>
    public bool HasPlayerCrashed { private get; set; }

    /// <summary>Whether the rival was out first, so the player can't lose.</summary>
    public bool CannotLose { private get; set; }

    /// <summary>Cups won, or lost if negative.</summary>
    public int DeltaCupsPoints { get; private set; }

    /// <summary>The rarity of the loot box that was won.</summary>
    public PartRarity Rarity { get; private set; } = PartRarity.None;
    public int KivoTickets { get; private set; } = Unknown;
    public int XP { get; private set; } = Unknown;

    // Resource points. A sector only brings points if the player won it.
    public int Sector1ResourcePoints { get; private set; } = Unknown;
    public int Sector2ResourcePoints { get; private set; } = Unknown;
    public int Sector3ResourcePoints { get; private set; } = Unknown;
    public int BonusResourcePoints { get; private set; } = Unknown;
    public FinishState FinishState { get; private set; } = FinishState.RaceComplete;
    public bool MainQuestRewardsApplied { get; private set; }
    public bool SideQuestRewardsApplied { get; private set; }
    public bool ShouldDisplayEndRacePanel => MainQuestRewardsApplied;

    /// <summary>
    /// Whether a tutorial duel with this result is done. Hosts up to version 1.3 end a duel that is paused for over 30 minutes. It then brings no
    /// blueprint, so the player drives it again.
    /// </summary>
    public bool CompletesLesson => MainQuestRewardsApplied && FinishState != FinishState.Timeout;

    public override bool IsPlayerWinner =>
        PlayerChronoTicks > 0 && !HasPlayerCrashed && (OpponentChronoTicks < 1 || PlayerChronoTicks < OpponentChronoTicks);

    public bool IsOpponentWinner =>
        OpponentChronoTicks > 0 && (PlayerChronoTicks < 1 || HasPlayerCrashed || OpponentChronoTicks < PlayerChronoTicks);

    /// <summary>Whether the duel has no winner. The player's cups don't change in this case.</summary>
    public bool IsUndecided => DeltaCupsPoints == 0 && !IsPlayerWinner && (CannotLose || HasOpponentLost);

    private bool HasOpponentLost => OpponentChronoTicks != 0 && !IsOpponentWinner;

    public int SectorsWonCount()
    {
        int count = 0;
        for (int i = 0; i < PlayerSectorTicks.Length; i++)
            if (PlayerSectorTicks[i] > 0 && (OpponentSectorTicks[i] < 0 || OpponentSectorTicks[i] > PlayerSectorTicks[i]))
                count++;
        return count;
    }

    // These methods return false if there is no time. The seconds are then 0 if a time may still arrive, otherwise -1.
    public bool GetPlayerSectorChrono(int sectorIndex, out float seconds) => TryRead(PlayerSectorTicks[sectorIndex], out seconds);

    public bool GetOpponentSectorChrono(int sectorIndex, out float seconds) => TryRead(OpponentSectorTicks[sectorIndex], out seconds);

    public bool GetPlayerRaceTime(out float seconds) => TryRead(PlayerChronoTicks, out seconds);

    public bool GetOpponentRaceTime(out float seconds) => TryRead(OpponentChronoTicks, out seconds);

    /// <param name="secondsGap">Positive if the player was slower.</param>
    public bool GetSectorGap(int sectorIndex, out float secondsGap)
    {
        long player = PlayerSectorTicks[sectorIndex];
        long opponent = OpponentSectorTicks[sectorIndex];
        bool isKnown = player > 0 && opponent > 0;
        secondsGap = isKnown ? (player - opponent) / (float)TimeSpan.TicksPerSecond : 0f;
        return isKnown;
    }

    public void SectorTicksReceived(bool isPlayer, int sectorIndex, long sectorTicks)
    {
        long[] sectors = isPlayer ? PlayerSectorTicks : OpponentSectorTicks;
        if (sectorIndex < 0 || sectorIndex >= sectors.Length || sectors[sectorIndex] == sectorTicks)
            return;
        sectors[sectorIndex] = sectorTicks;
        _elementUpdated.Alive?.Invoke();
    }

    public void ChronoTicksReceived(bool isPlayer, long chronoTicks)
    {
        long former = isPlayer ? PlayerChronoTicks : OpponentChronoTicks;
        if (former == chronoTicks)
            return;
        if (isPlayer)
            PlayerChronoTicks = chronoTicks;
        else
            OpponentChronoTicks = chronoTicks;
        _elementUpdated.Alive?.Invoke();
    }

    public void MainQuestRewardsReceived(
        int deltaCupsPoints,
        int kivoTickets,
        PartRarity rarity,
        FinishState endRaceReason,
        int xp,
        int bonusResourcePoints
    )
    {
        bool isNews =
            DeltaCupsPoints != deltaCupsPoints
            || KivoTickets != kivoTickets
            || Rarity != rarity
            || FinishState != endRaceReason
            || XP != xp
            || BonusResourcePoints != bonusResourcePoints;
        DeltaCupsPoints = deltaCupsPoints;
        KivoTickets = kivoTickets;
        Rarity = rarity;
        FinishState = endRaceReason;
        XP = xp;
        BonusResourcePoints = bonusResourcePoints;
        if (endRaceReason != FinishState.RaceComplete)
            EndPlayersTimes();
        ApplyMainQuestRewards();
        if (isNews)
            _elementUpdated.Alive?.Invoke();
    }

    public void SideQuestRewardsReceived(int sector1, int sector2, int sector3)
    {
        bool isNews = (Sector1ResourcePoints, Sector2ResourcePoints, Sector3ResourcePoints) != (sector1, sector2, sector3);
        Sector1ResourcePoints = sector1;
        Sector2ResourcePoints = sector2;
        Sector3ResourcePoints = sector3;
        ApplySideQuestRewards();
        if (isNews)
            _elementUpdated.Alive?.Invoke();
    }

    /// <summary>Adds the points for watching an advert to the displayed rewards. The server has already added them to the player's wallet.</summary>
    public void BoostRewardsReceived(int boostedBonus, int boostedSector1, int boostedSector2, int boostedSector3)
    {
        BonusResourcePoints += boostedBonus;
        Sector1ResourcePoints += boostedSector1;
        Sector2ResourcePoints += boostedSector2;
        Sector3ResourcePoints += boostedSector3;
        _elementUpdated.Alive?.Invoke();
    }

    public override void Delete()
    {
        base.Delete();
        _elementUpdated = default;
        PlayerSectorTicks = OpponentSectorTicks = [];
    }

    /// <summary>Sets the player's missing times to -1, because the player didn't finish the race.</summary>
    private void EndPlayersTimes()
    {
        for (int i = 0; i < PlayerSectorTicks.Length; i++)
            if (PlayerSectorTicks[i] == 0)
                PlayerSectorTicks[i] = -1;
        if (PlayerChronoTicks == 0)
            PlayerChronoTicks = -1;
    }

    private void ApplyMainQuestRewards()
    {
        if (MainQuestRewardsApplied)
            return;
        MainQuestRewardsApplied = true;
        if (KivoPlayerProfile.Current is { } player)
        {
            player.Ranking.CupsPoints += DeltaCupsPoints;
            player.AdsProfile.MainMenuAd?.CountDuel();
            player.AdsProfile.BoostDuelRewardsAd?.CountDuel();
        }
        Credit(Consumable.KivoTicket, KivoTickets);
        Credit(Consumable.XP, XP);
        Credit(Consumable.ResourcePoint, BonusResourcePoints);
        OnMainRewardsReceived();
    }

    private void ApplySideQuestRewards()
    {
        if (SideQuestRewardsApplied)
            return;
        SideQuestRewardsApplied = true;
        Credit(Consumable.ResourcePoint, Sector1ResourcePoints + Sector2ResourcePoints + Sector3ResourcePoints);
        OnAllRewardsReceived();
    }

    private static void Credit(Consumable currency, int amount)
    {
        if (amount > 0 && KivoPlayerProfile.Current?.WalletProfile is { } wallet)
            wallet.ApplyCurrency(currency, wallet.GetCurrency(currency) + amount, silent: false, raiseEvent: true);
    }

    private static bool TryRead(long ticks, out float seconds)
    {
        seconds =
            ticks > 0 ? ticks / (float)TimeSpan.TicksPerSecond
            : ticks < 0 ? -1f
            : 0f;
        return ticks > 0;
    }
}
