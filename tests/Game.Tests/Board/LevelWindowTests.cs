namespace SparkVale.Game.Tests.Board;

public sealed class LevelWindowTests
{
    [Fact]
    public void Whatever_is_clicked_in_whatever_order_the_game_goes_on()
    {
        using var clicker = new Clicker(seed: 1);
        for (int storm = 0; storm < 40; storm++) Assert.Null(clicker.Storm(clicks: 30));
    }
}
