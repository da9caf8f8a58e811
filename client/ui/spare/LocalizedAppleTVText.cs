namespace Zorvik.UI;

/// <summary>The text to display on a television box, instead of the one on the same object.</summary>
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
