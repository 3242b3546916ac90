/*
 * Drops one prize on a town cell once the reward window's squeeze has run; the sealed scenes only
 * choose which prize.
 */
using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.MapPrizes;

namespace SparkVale.Game.Cutscenes;

/// <summary>A prize appears on a cell.</summary>
public abstract class DropScrollScene(Prize scroll, int x, int y) : AbstractRewardScene
{
    protected override IEnumerable<Wait> Play()
    {
        var place = Map.Cell2WorldPosition(x, y);
        yield return Wait.Run(SqueezeRewardWindow(place));
        // Set before Create, so the prize already has its lying time when it enters the town.
        scroll.AutoCollectTime = Prizes.ScrollLies;
        Town.Prizes.Create(scroll, place);
        QuestParticle.Play(Town.Land, Ground.OfWorld(place));
    }
}

/// <summary>
/// The prize is made together with the scene, so playing one instance twice would reuse the same
/// object.
/// </summary>
public sealed class DropCollectionScrollScene(string collectionItemId, int x, int y) : DropScrollScene(new CollectionReward(collectionItemId), x, y);

public sealed class DropDecorationScrollScene(int x, int y) : DropScrollScene(new ScrollReward(), x, y);
