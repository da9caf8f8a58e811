using System.Globalization;
using System.Text;

namespace Zorvik.Race.Sandbox;

/// <summary>Writes a table for a spreadsheet, cell by cell.</summary>
[Storable]
public sealed class SandboxCsvExporter
{
    [Authored]
    internal char _csvSeparationChar = ';';

    /// <summary>The folder for results; empty for the default one.</summary>
    [Authored]
    internal string _outputDirectory = "";

    private readonly StringBuilder _textContainer = new();
    private readonly List<string> _currentLineTexts = [];

    public void Initialize() => Clear();

    public void Clear()
    {
        _textContainer.Clear();
        _currentLineTexts.Clear();
    }

    public SandboxCsvExporter AddCellToLine(string text)
    {
        _currentLineTexts.Add(text);
        return this;
    }

    public SandboxCsvExporter AddCellToLine(int number) => AddCellToLine(number.ToString(CultureInfo.CurrentCulture));

    public SandboxCsvExporter AddCellToLine(float number) => AddCellToLine(SandboxRulesHelpers.Format(number));

    /// <summary>Ends the line. A separator follows each cell, also the last one.</summary>
    public void CompleteLine()
    {
        foreach (string text in _currentLineTexts)
            _textContainer.Append(text).Append(_csvSeparationChar);
        _textContainer.AppendLine();
        _currentLineTexts.Clear();
    }

    /// <summary>Writes the table to a file and clears the table. Returns the file's path; empty if no folder can be used.</summary>
    public string WriteFile(string fileName)
    {
        string directory = _outputDirectory;
        if (!SandboxRulesHelpers.TryChooseDirectory(ref directory, "Settings for lap times"))
        {
            Logger.LogError(nameof(SandboxCsvExporter), "Could not create an output directory");
            return "";
        }
        string path = SandboxRulesHelpers.WriteFile(_textContainer.ToString(), directory, fileName);
        Clear();
        return path;
    }
}
