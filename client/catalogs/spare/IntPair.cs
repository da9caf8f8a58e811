public sealed class IntPair(int first, int second) : Pair<int, int>(first, second);
