/*
 * Collects one row of numbers per AI racer and race, then turns the rows into a separated text
 * table at the end of the session. The session's start empties the rows, each race's end adds to
 * them, and the session's end sorts them, writes the chosen columns and appends a block for each
 * aggregation. A row holds a value for each kind of data, whichever columns are chosen, so sorting
 * and summaries can use columns that aren't written.
 */
using System.Text;

namespace Zorvik.Race.Sandbox;

/// <summary>Records the results of all rivals in a session, and writes a table with summaries.</summary>
public class SaveSandboxRacersData : DataAsset, ISandboxSessionStartListener, ISandboxRaceEndListener, ISandboxSessionEndListener
{
    /// <summary>
    /// The values combine as flags in _dataToSave, but a sort key or a summary column must be
    /// exactly one of them. For BestLapTime with AiRatio, which is 3, IndexOf gives -1 and reading
    /// the row throws.
    /// </summary>
    [Flags]
    public enum DataToSave
    {
        BestLapTime = 1,
        AiRatio = 2,
        PI = 4,
        SessionStep = 8,
    }

    public enum DataAggregationType
    {
        Average = 0,

        /// <summary>The difference between the largest and the smallest value.</summary>
        MaxGap = 1,
    }

    [Storable]
    public struct SortingParameters
    {
        [Authored]
        internal DataToSave _sortingType;

        [Authored]
        internal bool _ascending;
    }

    /// <summary>A column, and how its values are aggregated.</summary>
    [Storable]
    public struct ProcessedData
    {
        [Authored]
        internal DataAggregationType _aggregationType;

        [Authored]
        internal DataToSave _aggregationDataType;

        public override readonly string ToString() => $"{_aggregationType} {_aggregationDataType}";
    }

    /// <summary>A summary that groups the rows by the value of one column.</summary>
    [Storable]
    public sealed class DataAggregation
    {
        [Authored]
        internal DataToSave _inputDataType = DataToSave.PI;

        [Authored]
        internal ProcessedData[] _processedData = [];

        public DataToSave InputDataType => _inputDataType;
        public ProcessedData[] ProcessedData => _processedData;
    }

    /// <summary>
    /// Enum.GetValues sorts by number, so the indices are BestLapTime 0, AiRatio 1, PI 2 and
    /// SessionStep 3. AddRow must fill its rows in this same order, also when a flag is added.
    /// </summary>
    private static readonly DataToSave[] _kinds = Enum.GetValues<DataToSave>();

    /// <summary>
    /// Must differ from the decimal separator of the machine's culture, in which numbers are
    /// written: with a comma for both, 1,5 would become two cells.
    /// </summary>
    [Authored]
    internal char _csvSeparationChar = ';';

    [Authored]
    internal DataToSave _dataToSave = DataToSave.BestLapTime;

    /// <summary>The columns by which lines are sorted, the most important first.</summary>
    [Authored]
    internal SortingParameters[] _sortingParameters = [];

    [Authored]
    internal DataAggregation[] _aggregations = [];

    /// <summary>The folder for results; empty for the default one.</summary>
    [Authored]
    internal string _outputDirectory = "";

    /// <summary>The results: a row for each rival and race, with one value for each <see cref="DataToSave"/>.</summary>
    private List<float[]> _rows = [];

    public char CsvSeparationChar => _csvSeparationChar;

    private IEnumerable<DataToSave> Columns => _kinds.Where(kind => (_dataToSave & kind) != 0);

    public void OnSessionStarted(SandboxRaceMode raceMode) => InitRacersData();

    public void OnRaceEnded(SandboxRaceMode raceMode, int sessionStep) => SaveRaceData(raceMode, sessionStep);

    public void OnSessionEnded(SandboxRaceMode raceMode) => WriteDataInFile(raceMode);

    protected virtual void InitRacersData() => _rows = [];

    /// <summary>
    /// A subclass has to supply the real value. SaveRaceData calls this only if PI is a chosen
    /// column, so the error isn't logged for tables without it.
    /// </summary>
    protected virtual int GetPi(Racer racer)
    {
        Logger.LogError(nameof(SaveSandboxRacersData), "Pi computation not implemented");
        return 0;
    }

    /// <param name="bestLapTime">In seconds. Racers without a lap time aren't added.</param>
    internal void AddRow(float bestLapTime, float aiRatio, int pi, int sessionStep) => _rows.Add([bestLapTime, aiRatio, pi, sessionStep]);

    internal string MakeTable()
    {
        // Sorting first also orders the summaries, because GroupBy lists its groups in the order
        // in which their keys first appear.
        Sort();
        var text = new StringBuilder();
        foreach (DataToSave column in Columns)
            text.Append(column).Append(_csvSeparationChar);
        text.AppendLine();
        foreach (float[] row in _rows)
        {
            foreach (DataToSave column in Columns)
                text.Append(SandboxRulesHelpers.Format(row[IndexOf(column)])).Append(_csvSeparationChar);
            text.AppendLine();
        }
        foreach (DataAggregation aggregation in _aggregations)
            Summarize(text, aggregation);
        return text.ToString();
    }

    private static int IndexOf(DataToSave kind) => Array.IndexOf(_kinds, kind);

    private void SaveRaceData(SandboxRaceMode raceMode, int sessionStep)
    {
        bool needsPi = (_dataToSave & DataToSave.PI) != 0;
        foreach (Racer racer in SandboxRulesHelpers.GetAiRacers(raceMode))
            if (SandboxRulesHelpers.TryGetBestLapTime(racer, out float time))
                AddRow(time, racer.Actor!.Controller!.CurrentAiRatio, needsPi ? GetPi(racer) : 0, sessionStep);
    }

    /// <summary>Sorts the rows. Equal ones keep their order.</summary>
    private void Sort()
    {
        IEnumerable<float[]> rows = _rows;
        // Goes from the least to the most important key, as each sort is stable and keeps the
        // earlier order among equal values. With the keys PI and BestLapTime, rows are sorted by
        // lap time, then by PI, so cars of equal PI stay in order of lap time.
        foreach (SortingParameters key in _sortingParameters.Reverse())
        {
            // Declared inside the loop because the sorts run only when the rows are copied below.
            // With a variable shared by the passes, they would all read the last column.
            int column = IndexOf(key._sortingType);
            rows = key._ascending ? rows.OrderBy(row => row[column]) : rows.OrderByDescending(row => row[column]);
        }
        _rows = [.. rows];
    }

    private void Summarize(StringBuilder text, DataAggregation aggregation)
    {
        text.AppendLine()
            .AppendJoin(
                _csvSeparationChar,
                aggregation.ProcessedData.Select(static data => data.ToString()).Prepend(aggregation.InputDataType.ToString())
            )
            .AppendLine();
        // Groups by exact equality, so AI ratios that differ only slightly get separate lines.
        foreach (IGrouping<float, float[]> group in _rows.GroupBy(row => row[IndexOf(aggregation.InputDataType)]))
        {
            text.AppendJoin(
                    _csvSeparationChar,
                    aggregation.ProcessedData.Select(data => Process(data, group)).Prepend(group.Key).Select(SandboxRulesHelpers.Format)
                )
                .AppendLine();
        }
    }

    private static float Process(ProcessedData data, IEnumerable<float[]> rows)
    {
        // A group has at least one row, so these calls don't meet an empty list. Times of 80, 82
        // and 87 give 83 as Average and 7 as MaxGap.
        List<float> values = [.. rows.Select(row => row[IndexOf(data._aggregationDataType)])];
        return data._aggregationType == DataAggregationType.Average ? values.Average() : values.Max() - values.Min();
    }

    private void WriteDataInFile(SandboxRaceMode raceMode) =>
        SandboxRulesHelpers.TryWriteTable(raceMode, MakeTable(), _outputDirectory, "Ai Data");
}
