using GameSettings;
using QuorProfile;
using Vehicle;
using Zorvik.TrackCommon;

/// <summary>Condition of cars, from 0 (worn out) to <see cref="MAX_WEAR"/> (new). Each race reduces the condition.</summary>
public static class WearHelper
{
    private const string WearDataPath = "WearData";
    private const int DefaultWear = 100;

    private static WearData? _wearData;
    private static Listeners<Action<QuorVehicleProfile, int>> _vehicleWearChanged;

    public static event Action<QuorVehicleProfile, int> VehicleWearChanged
    {
        add => _vehicleWearChanged.Add(value);
        remove => _vehicleWearChanged.Remove(value);
    }

    /// <summary>The condition of a new car.</summary>
    public static int MAX_WEAR => GetWearSettings()?.MaxWear ?? DefaultWear;

    /// <summary>Condition above which a car doesn't need a quick repair. Nothing reads it.</summary>
    public static int QUICKREPAIR_LIMIT_WEAR => GetWearSettings()?.QuickRepairWearLimit ?? DefaultWear;

    private static List<WearTier> Tiers =>
        (_wearData != null ? _wearData : _wearData = Resources.Load<WearData>(WearDataPath))?.WearTiers ?? [];

    public static WearSettings? GetWearSettings() =>
        DatabaseManager.TryGetInstance?.GetCatalog<GameSettingsCatalog>()?.Description?.WearSettings;

    /// <summary>Returns the tier of a car. If the value belongs to two tiers, returns the worse one.</summary>
    public static WearTier? ComputeTierFromWear(int wear) => Tiers.Find(tier => tier.LowerWearBound <= wear && wear <= tier.UpperWearBound);

    /// <summary>Returns the points that a car can lose before it reaches the next tier.</summary>
    public static int ComputeWearLeftInTier(int wear) =>
        ComputeTierFromWear(wear) is { } tier ? Math.Clamp(wear - tier.LowerWearBound, 0, MAX_WEAR) : 0;

    public static int ComputeMissingWearPercent(int wear) => Math.Clamp(MAX_WEAR - wear, 0, MAX_WEAR);

    public static int ComputeMissingWearPercent(Actor actor) => ComputeMissingWearPercent(actor.Profile?.Wear ?? MAX_WEAR);

    /// <summary>Returns how many units of repair restore the car completely. Each tier has its own ratio of points to units.</summary>
    public static int ApplyRepairRatio(int wear)
    {
        if (ComputeTierFromWear(wear) is not { } own)
            return 0;
        float units = (own.UpperWearBound - wear) / own.WearUpRatio;
        foreach (WearTier tier in Tiers)
            if (!ReferenceEquals(tier, own) && tier.LowerWearBound >= own.UpperWearBound)
                units += (tier.UpperWearBound - tier.LowerWearBound) / tier.WearUpRatio;
        return (int)MathF.Ceiling(units);
    }

    public static void ApplyWearToVehicle(QuorVehicleProfile profile, int newWear)
    {
        newWear = Math.Clamp(newWear, 0, MAX_WEAR);
        profile.Wear = newWear;
        _vehicleWearChanged.Alive?.Invoke(profile, newWear);
    }

    public static void ApplyDamageToVehicle(QuorVehicleProfile profile, int damages) =>
        ApplyWearToVehicle(profile, profile.Wear - (int)MathF.Ceiling(ComputeLoss(profile.Wear, damages)));

    /// <param name="fullRace">False if the player has left the race early.</param>
    public static void ApplyRaceDamageToVehicle(Racer racer, IRaceMode raceMode, bool fullRace)
    {
        if (GetWearSettings() is not { } settings || racer.Actor is not { Profile: { } profile } actor)
            return;
        int lapBlocks = CurrentTrack.BlockCount;
        int laps = raceMode.RaceModeSettings?.LapCount ?? 1;
        int blocks = raceMode.RaceType == RaceModeType.Checkpoint ? actor.BlockCrossedCount : lapBlocks * laps;
        int damage = (int)(blocks * (raceMode.RaceModeData?.GetWearDownPerBlock() ?? settings.WearDownPerBlock));
        if (!fullRace && lapBlocks * laps > 0)
            damage = (int)(damage * (actor.UniqueBlockCrossed.Count + actor.LapsDone * lapBlocks) / (float)(lapBlocks * laps));
        damage = ApplyBonuses(damage, racer.WearModificator, settings);
        actor.UniqueBlockCrossed.Clear();
        ApplyDamageToVehicle(profile, damage);
    }

    /// <summary>Replaces the game's tiers.</summary>
    internal static void SetWearData(WearData? data) => _wearData = data;

    /// <summary>Reduces the damage for careful drivers.</summary>
    internal static int ApplyBonuses(int damage, RaceModeWearModificator modificator, WearSettings settings)
    {
        if (modificator.HasFlag(RaceModeWearModificator.NoCollisions))
            damage -= damage * settings.NoCollisionWearBonusPercent / 100;
        if (modificator.HasFlag(RaceModeWearModificator.StayedOnTrack))
            damage -= damage * settings.StayedOnTrackWearBonusPercent / 100;
        return damage;
    }

    /// <summary>Returns how many points a car loses. Each tier has its own ratio of points to damage.</summary>
    internal static float ComputeLoss(int wear, int damages)
    {
        float lost = 0f;
        float remaining = damages;
        float previousRatio = 1f;
        while (remaining > 0f)
        {
            int left = wear - (int)MathF.Ceiling(lost);
            // A tier without room would cause an endless loop.
            if (left < 1 || ComputeTierFromWear(left) is not { } tier || ComputeWearLeftInTier(left) is not (> 0 and int room))
                break;
            float scaled = remaining * tier.WearDownRatio / previousRatio;
            lost += MathF.Min(scaled, room);
            remaining = MathF.Max(0f, scaled - room);
            previousRatio = tier.WearDownRatio;
        }
        return lost;
    }
}
