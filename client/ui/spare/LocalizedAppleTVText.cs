namespace Zorvik.UI;

/// <summary>Copies the id of the localised text on its object. Doesn't change the displayed text.</summary>
public sealed class LocalizedAppleTVText : Component
{
    [Authored] internal string _appleTVSpecificTextId = "";

    protected override void OnWake()
    {
        if (GetComponent<LocalizedRichText>() is not { } text) return;
        _appleTVSpecificTextId = text.Identifier;
        text.String.SetIdentifier(_appleTVSpecificTextId);
    }
}
