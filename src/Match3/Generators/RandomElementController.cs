namespace SparkVale.MatchGame;

/// <summary>The bag from which cells with a random element draw.</summary>
public sealed class RandomElementController(GameControllerBase game)
{
    readonly List<ElementDescription> randomElements = [];

    public void Init(IEnumerable<RandomElementDescription> elements)
    {
        foreach (var element in elements) randomElements.AddRange(Enumerable.Repeat(element.Description!, element.Quantity));
        game.Random.Shuffle(randomElements);
    }

    /// <summary>What the bag has for this place.</summary>
    public ElementDescription DrawFor(ElementDescription place) =>
        GetRandomDescription() with { m_Row = place.m_Row, m_Column = place.m_Column };

    /// <summary>Takes something out of the bag; a chip when it is empty.</summary>
    public ElementDescription GetRandomDescription()
    {
        if (randomElements.Count == 0) return new() { m_type = ElementType.RandomColor };
        int last = randomElements.Count - 1;
        var element = randomElements[last];
        randomElements.RemoveAt(last);
        return element;
    }
}
