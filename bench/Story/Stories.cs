namespace SparkVale.Bench.Story;

static class Stories
{
    /// <summary>Lets the player go to the end. At a fault it prints where they were, takes a picture, and returns false.</summary>
    /// <param name="reached">Hears of each aim.</param>
    public static bool Follow(StoryPlayer player, Action<string> reached)
    {
        try
        {
            foreach (string aim in player.Play()) reached(aim);
            return true;
        }
        catch (Exception fault)
        {
            Console.WriteLine($"{player}: {fault}");
            Console.WriteLine(player.Picture($"story-fault-{player.Seed}"));
            return false;
        }
    }
}
