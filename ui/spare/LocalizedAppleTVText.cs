namespace Zorvik.UI;

/// <summary>Stores the id of the localised text that the object displays. Doesn't change the text.</summary>
public sealed class LocalizedAppleTVText : Component
{
    [Authored]
    internal string _appleTVSpecificTextId = "";

    protected override void OnWake()
    {
        if (GetComponent<LocalizedRichText>() is not { } text)
            return;
        _appleTVSpecificTextId = text.Identifier;
        text.String.SetIdentifier(_appleTVSpecificTextId);
    }
}
