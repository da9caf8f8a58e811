using Zorvik.Savegame;

/// <summary>For developers: writes a text to a save file of its own and reads it back.</summary>
public sealed class SavegameWriterTester : DebugPanel
{
    private const string FileName = "test-savegame";

    private TextField _profile = null!;
    private Label _loadedText = null!;

    public void Save() => Logger.Log(nameof(SavegameWriterTester), $"{SavegameWriter.Instance.Save(_profile.Text, FileName)}");

    public void Load()
    {
        LoadResult result = SavegameWriter.Instance.Load(out string text, FileName);
        _loadedText.Text = result == LoadResult.Success ? text : $"{result}";
    }

    public void Clear()
    {
        _loadedText.Text = "";
        SavegameWriter.Instance.Delete(FileName);
    }

    private protected override void Fill(DeveloperWindow window)
    {
        _profile = window.Fields(("Text", "A text to save"))[0];
        window.Buttons(("Save", Save), ("Load", Load), ("Clear", Clear));
        _loadedText = window.Text("", lines: 4);
        Load();
    }
}
