namespace Zorvik.UI;

/// <summary>The text that a television box would show in the place of the one beside it.</summary>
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
