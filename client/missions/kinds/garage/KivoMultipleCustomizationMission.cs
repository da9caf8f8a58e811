using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.Player;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Missions;

/// <summary>Requires one or all of several changes to the car.</summary>
public sealed class KivoMultipleCustomizationMission : MenuMission<CustomizationPerformedData>
{
    [DtdSerializeField]
    internal bool _mustChangeLivery;

    [DtdSerializeField]
    internal bool _mustChangeLiveryColor;

    [DtdSerializeField]
    internal bool _mustChangeSticker;

    [DtdSerializeField]
    internal ConditionCombinationType _combinationType = ConditionCombinationType.Or;

    public enum ConditionCombinationType
    {
        Or = 0,
        And = 1,
    }

    public override int StepCount => Combine(Count(_mustChangeLivery, _mustChangeLiveryColor, _mustChangeSticker));

    private int DoneSteps =>
        _data is not { } data
            ? 0
            : Combine(
                Count(
                    _mustChangeLivery && data.HasChangedLivery,
                    _mustChangeLiveryColor && data.HasChangedLiveryColors,
                    _mustChangeSticker && data.HasChangedSticker
                )
            );

    public override bool IsFinished() => DoneSteps == StepCount;

    public override float GetProgress() => StepCount == 0 ? 1f : (float)DoneSteps / StepCount;

    public override string GetFormattedCompletedSteps() => $"{DoneSteps}";

    public override string GetFormattedProgression() => $"{DoneSteps}/{StepCount}";

    public override string GenerateMissionDetailsString()
    {
        (bool IsNeeded, string Name)[] changes =
        [
            (_mustChangeLivery, "[Livery]"),
            (_mustChangeLiveryColor, "[LiveryColor]"),
            (_mustChangeSticker, "[Sticker]"),
        ];
        return $"Modify custo : {string.Join(' ', changes.Where(static change => change.IsNeeded).Select(static change => change.Name))}{_combinationType} ";
    }

    public override void ForceFinishMission()
    {
        if (_data is not { } data)
            return;
        data.HasChangedSticker = true;
        data.HasChangedLiveryColors = true;
        data.HasChangedLivery = true;
    }

    protected override void SetSubscribed(bool isOn)
    {
        CustoPanelPreviewer.CustomizationChangedEvent -= OnCustomizationChanged;
        if (isOn)
            CustoPanelPreviewer.CustomizationChangedEvent += OnCustomizationChanged;
    }

    private void OnCustomizationChanged(CustomizationChangeType change)
    {
        if (_data is not { } data)
            return;
        if (change == CustomizationChangeType.Livery)
            data.HasChangedLivery = true;
        else if (change == CustomizationChangeType.LiveryColor)
            data.HasChangedLiveryColors = true;
        else if (change == CustomizationChangeType.Sticker)
            data.HasChangedSticker = true;
    }

    private int Combine(int steps) => _combinationType == ConditionCombinationType.And ? steps : Math.Min(steps, 1);

    private static int Count(params ReadOnlySpan<bool> flags) => flags.Count(true);
}

/// <summary>Requires placing stickers on the car, one of each set.</summary>
public sealed class KivoPlaceMultipleStickersMission : MenuMission<StickersPlacedData>
{
    /// <summary>Ids of the stickers in each set.</summary>
    [DtdSerializeField]
    internal List<List<int>> _stickersSetToPlace = [];

    public override int StepCount => _stickersSetToPlace.Count;

    private int DoneSteps => _data?.GetPlacedStickersCount() ?? 0;

    public override bool IsFinished() => DoneSteps == StepCount;

    public override float GetProgress() => StepCount == 0 ? 1f : (float)DoneSteps / StepCount;

    public override string GetFormattedCompletedSteps() => $"{DoneSteps}";

    public override string GetFormattedProgression() => $"{DoneSteps}/{StepCount}";

    public override string GenerateMissionDetailsString() =>
        $"Modify stickers : {string.Concat(_stickersSetToPlace.Select(static set => $"[{string.Join("||", set)}]"))}";

    public override void ForceFinishMission() => _data?.ForceFinish(_stickersSetToPlace);

    /// <summary>Activates the mission. Also counts the stickers that are already on the car.</summary>
    public override void Activate()
    {
        base.Activate();
        if (!IsFinished())
            CheckStickers();
    }

    protected override void SetSubscribed(bool isOn)
    {
        CustoPanelPreviewer.CustomizationChangedEvent -= OnCustomizationChanged;
        if (isOn)
            CustoPanelPreviewer.CustomizationChangedEvent += OnCustomizationChanged;
    }

    private void OnCustomizationChanged(CustomizationChangeType change) => CheckStickers();

    /// <summary>Counts all stickers again, because some may have been removed.</summary>
    private void CheckStickers()
    {
        if (_data is not { } data || KivoPlayerProfile.Current?.CustomizationProfile is not { } look)
            return;
        data.ClearStickers();
        foreach (List<int> set in _stickersSetToPlace)
        {
            if (data.HasAlreadyPlacedSticker(set))
                continue;
            foreach (int sticker in set)
                if (look.IsStickerPlaced(sticker, customizationIndex: -1) && data.TryAddPlacedSticker(sticker))
                    break;
        }
    }
}
