namespace SparkVale.MatchGame;

/// <summary>The way back from an element to its record in a level file.</summary>
public static class ElementRecords
{
    /// <summary>A record of which its like can be made. The cuts of a diamond, the colour of a ball and the like are not kept.</summary>
    public static ElementDescription GetDescription(this GameElementBaseView view)
    {
        var plain = new ElementDescription { m_type = view.ElementModel.GetElementType() };
        return view.ElementModel switch
        {
            GameElementColor chip => plain with { m_colour = chip.Color },
            GameElementBee bee => plain with { m_colour = bee.BeeColor },
            GameElementSuper chip => plain with { m_SuperType = chip.SuperElementType },
            GameElementGun gun => plain with { m_gunDescription = gun.Description with { } },
            GameElementChipMoves chip => plain with { m_colour = chip.Color, m_levelChipMoves = chip.Level },
            GameElementMultilevelStone stone => plain with { m_stoneLevel = stone.Level },
            GameElementFlower flower => plain with { m_colour = flower.FlowerColor, m_flowerLevel = flower.CurrentGrade },
            GameElementPearlBank bank => plain with { m_pearlCount = bank.LogicPearlCount },
            GameElementSand sand => Cover(plain with { m_sandType = sand.Type }, view.Inner),
            BoxModel box => box.Description,
            GameElementSecretsBox box => box.Description,
            GameElementGift gift => gift.Description,
            _ => plain,
        };
    }

    static ElementDescription Cover(ElementDescription sand, GameElementBaseView? covered)
    {
        if (covered != null) ElementDescription.SetElementToContainer(covered.GetDescription(), sand);
        return sand;
    }
}
