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

    /// <summary>Takes something out of the bag for this place; a chip when it is empty.</summary>
    public ElementDescription GetRandomDescription(ElementDescription place)
    {
        var element = new ElementDescription { m_type = ElementType.RandomColor };
        if (randomElements.Count > 0)
        {
            element = randomElements[^1];
            randomElements.RemoveAt(randomElements.Count - 1);
        }
        return element with { m_Row = place.m_Row, m_Column = place.m_Column };
    }
}
