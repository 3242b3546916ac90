using SparkVale.Adapters;
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

public sealed class ModelTests
{
    [Theory]
    [InlineData(3, -1, 2, 2)]
    [InlineData(1, -1, 0, 0)]
    [InlineData(2, -5, 0, 0)]
    [InlineData(2, 1, 3, 3)]
    [InlineData(2, 5, 3, 2)]
    public void Boxes_and_carpets_stop_at_their_third_level_and_a_chain_ignores_what_leads_beyond(int level, int by, int after, int chainAfter)
    {
        var (box, carpet) = (new BoxModel(new() { m_BoxLevel = (BoxLevels)level }), new CarpetModel((CarpetLevels)level));
        var chain = new ChainModel((ChainLevels)level);
        box.ChangeBoxLevel(by);
        carpet.ChangeCarpetLevel(by);
        chain.ChangeChainLevel(by);
        Assert.Equal((after, after, chainAfter), ((int)box.Level, (int)carpet.Level, (int)chain.Level));
    }

    [Fact]
    public void Whatever_stands_in_a_level_of_the_game_is_made_again_from_its_record()
    {
        foreach (var level in LevelFolder.Read([], []))
        {
            var game = Build(level.Level);
            foreach (var view in game.GameFieldController.Cells.Select(cell => cell.ElementView).OfType<GameElementBaseView>())
            {
                if (view is GameElementIceView) continue; // it has a list of its own
                var copy = game.GameObjectsFactory.CreateGameElement(view.GetDescription())!;
                Assert.Equal((view.GetType(), view.Look, view.Inner?.Look), (copy.GetType(), copy.Look, copy.Inner?.Look));
            }
        }
    }

    [Fact]
    public void The_default_board_needs_no_file()
    {
        var field = Build(DefaultLevel.LoadDefaultEmpty()).GameFieldController;
        Assert.Equal((21, false), (field.GetGameCellsCount(), field.IsGameFieldWithoutColorElements()));
        Assert.True(field.GetCellView(0, 0)!.IsHole);
        Assert.Equal((Color.White, ElementType.Stone), (field.Cells[2].Element!.GetColorForMatch(), field.Cells[3].Element!.GetElementType()));
        Assert.True(new DrawnBoard("s x").Game.GameFieldController.IsGameFieldWithoutColorElements());
    }

    static GameController Build(GameFieldDescription level) => new(new(), level, new InstantStage(), new Unseen(), new Unseen(), seed: 1);
}
