using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Customization.UI;

namespace Zorvik.Kivo.Missions;

/// <summary>Requires changing the look of the car.</summary>
public abstract class IKivoModifyCustomizationMission : MenuFlagMission
{
    protected abstract bool CanValidateMission(CustomizationChangeType change);

    protected override void SetSubscribed(bool isOn)
    {
        CustoPanelPreviewer.CustomizationChangedEvent -= OnCustomizationChanged;
        if (isOn)
            CustoPanelPreviewer.CustomizationChangedEvent += OnCustomizationChanged;
    }

    private void OnCustomizationChanged(CustomizationChangeType change)
    {
        if (CanValidateMission(change))
            Finish();
    }
}

public sealed class KivoModifyCustomizationMission : IKivoModifyCustomizationMission
{
    public override string GenerateMissionDetailsString() => "Modify a custo part";

    protected override bool CanValidateMission(CustomizationChangeType change) => change != CustomizationChangeType.None;
}

public sealed class KivoModifyLiveryMission : IKivoModifyCustomizationMission
{
    public override string GenerateMissionDetailsString() => "Modify a livery";

    protected override bool CanValidateMission(CustomizationChangeType change) => change == CustomizationChangeType.Livery;
}

public sealed class KivoModifyLiveryColorsMission : IKivoModifyCustomizationMission
{
    public override string GenerateMissionDetailsString() => "Modify a livery color";

    protected override bool CanValidateMission(CustomizationChangeType change) => change == CustomizationChangeType.LiveryColor;
}

public sealed class KivoModifyStickerMission : IKivoModifyCustomizationMission
{
    public override string GenerateMissionDetailsString() => "Modify a sticker";

    protected override bool CanValidateMission(CustomizationChangeType change) => change == CustomizationChangeType.Sticker;
}
