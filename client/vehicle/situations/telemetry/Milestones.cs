namespace Zorvik.Vehicle;

/// <summary>
/// When or where a measured value passed certain marks. A sample passes one mark at most, that next to the value before it.
/// </summary>
/// <param name="isRising">Whether the value grows; the marks then do, too.</param>
/// <param name="marks">In the order in which they are passed.</param>
internal sealed class Milestones(bool isRising, params float[] marks)
{
    public const float NotPassed = -1f;

    private readonly float[] _passings = CreatePassings(marks.Length);

    public float this[float mark] => _passings[Array.IndexOf(marks, mark)];

    public void Clear() => Array.Fill(_passings, NotPassed);

    /// <summary>The time or the way at a mark lies between those of the two samples around it.</summary>
    public void Add(float previousValue, float value, float previousPlace, float place)
    {
        int next = 0;
        while (next < marks.Length && (isRising ? previousValue >= marks[next] : previousValue <= marks[next])) next++;
        if (next == marks.Length || (isRising ? value < marks[next] || _passings[next] != NotPassed : value > marks[next])) return;
        _passings[next] = Utils.ClampedIntervalLerp(marks[next], previousValue, value, previousPlace, place);
    }

    private static float[] CreatePassings(int count)
    {
        float[] passings = new float[count];
        Array.Fill(passings, NotPassed);
        return passings;
    }
}
