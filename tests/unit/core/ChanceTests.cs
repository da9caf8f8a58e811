/*
 * Checks the random sources by properties that hold for whatever numbers are drawn: complete
 * cycles, proportions, ranges, and equal output for equal seeds.
 */
namespace Zorvik.Tests.Core;

public class ChanceTests
{
    [Fact]
    public void ShuffleBagGivesEachValueOncePerCycle()
    {
        int[] values = [1, 2, 3];
        var bag = new ShuffleBag<int>(values);
        // The bag must have copied the values, or 9 would turn up in the draws below.
        values[0] = 9;
        var cycles = new List<int>();
        bag.CycleFinishedEvent += cycles.Add;
        // The same handler added twice is heard once. The event comes with the first draw of the
        // next cycle, so three full cycles raise it only twice.
        bag.CycleFinishedEvent += cycles.Add;
        for (int cycle = 0; cycle < 3; cycle++)
        {
            Assert.Equal([1, 2, 3], new[] { bag.GetNext(), bag.GetNext(), bag.GetNext() }.Order());
            Assert.Equal(cycle, bag.Cycles);
        }
        Assert.Equal([1, 2], cycles);
        Assert.True(bag.Contains(1));
    }

    [Fact]
    public void WeightedListDrawsIndicesByWeight()
    {
        var list = new WeightedList();
        Assert.Throws<IndexOutOfRangeException>(() => list.DrawIndex());
        list.SetWeights([1, 0, 3]);
        var drawn = new int[3];
        for (int i = 0; i < 4000; i++)
            drawn[list.DrawIndex()]++;
        Assert.Equal(0, drawn[1]);
        // Index 2 has 3 of 4 weight units, so about 3000 of 4000 draws. The margin of 200 is some
        // seven standard deviations, which makes a chance failure very unlikely.
        Assert.InRange(drawn[2], 2800, 3200);
    }

    [Fact]
    public void UniformGeneratorsWithTheSameSeedGiveTheSameNumbers()
    {
        var (a, b) = (new UniformGenerator(), new UniformGenerator(new Range(2f, 4f), 0));
        for (int i = 0; i < 100; i++)
        {
            // Reversed bounds are accepted, and bounds passed here replace the generator's own
            // range, so both generators agree although b was made with 2 to 4.
            float draw = a.Next(5f, 1f);
            Assert.InRange(draw, 1f, 5f);
            Assert.Equal(draw, b.Next(5f, 1f));
        }
        Assert.InRange(b.Next(), 2f, 4f);
    }

    [Fact]
    public void ThreadSafeRandomLosesNoNumberBetweenThreads()
    {
        const int Count = 200_000;
        var shared = new ThreadSafeRandom(1);
        var drawn = new int[Count];
        Parallel.For(0, Count, i => drawn[i] = shared.Next());

        // No number is lost or returned twice, whichever thread got it.
        var alone = new ThreadSafeRandom(1);
        // Threads receive the numbers in varying order, so both sequences are sorted before they
        // are compared.
        Assert.Equal(Enumerable.Range(0, Count).Select(_ => alone.Next()).Order(), drawn.Order());
    }
}
