using System.Globalization;

/// <summary>Evaluates formulas from game data in postfix notation: "3 4 + 2 *" is 14.</summary>
public static class PolishExpression
{
    private static readonly Dictionary<string, Func<float, float>> _functions = new()
    {
        ["sin"] = static value => (float)Math.Sin(value),
        ["cos"] = static value => (float)Math.Cos(value),
        ["ln"] = static value => (float)Math.Log(value),
        ["exp"] = static value => (float)Math.Exp(value),
        ["sqrt"] = static value => (float)Math.Sqrt(value),
    };

    private static readonly Dictionary<string, Func<float, float, float>> _operators = new()
    {
        ["+"] = static (left, right) => left + right,
        ["-"] = static (left, right) => left - right,
        ["*"] = static (left, right) => left * right,
        ["/"] = static (left, right) => left / right,
    };

    /// <summary>Returns the value of a formula, in which "$0" is the first variable. Angles are in radians.</summary>
    public static float Evaluate(string expression, float[] variables)
    {
        var values = new Stack<float>();
        foreach (string token in expression.Trim().Split(' '))
        {
            if (char.IsAsciiDigit(token[0]))
                values.Push(float.Parse(token, CultureInfo.InvariantCulture));
            else if (token[0] == '$')
                values.Push(variables[int.Parse(token.AsSpan(1), CultureInfo.InvariantCulture)]);
            else
                values.Push(Apply(token, values));
        }
        return values.Count == 1 ? values.Pop() : throw new ArgumentException("Incorrect expression.");
    }

    private static float Apply(string token, Stack<float> values)
    {
        float value = values.Pop();
        if (_functions.TryGetValue(token, out Func<float, float>? function))
            return function(value);
        if (_operators.TryGetValue(token, out Func<float, float, float>? combine))
            return combine(values.Pop(), value);
        throw new ArgumentException($"Unsupported function: {token}");
    }
}
