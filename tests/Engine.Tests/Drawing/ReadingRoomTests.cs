/*
 * Starts forty readings at once and checks that each one ends, by result or by fault, and that
 * together they stay within the room unless a single one is larger.
 */
namespace SparkVale.Engine.Tests.Drawing;

public sealed class ReadingRoomTests
{
    const int Room = 100, Small = 30, Huge = 300;

    [Fact]
    public async Task All_are_read_and_never_too_many_at_once_even_if_some_fail_or_are_larger_than_the_room()
    {
        var room = new ReadingRoom(Room);
        int taken = 0;
        var readings = Enumerable.Range(0, 40).Select(i => Task.Run(() => room.Read(i % 10 == 0 ? Huge : Small, () =>
        {
            // The new total includes this reading: three small ones make 90, a fourth would make
            // 120 and fail the test.
            int size = i % 10 == 0 ? Huge : Small, now = Interlocked.Add(ref taken, size);
            Thread.Sleep(1);
            Interlocked.Add(ref taken, -size);
            return i % 7 == 0 ? throw new InvalidDataException() : now;
        }))).ToArray();

        // The delay turns a deadlock into a failed status check, and WhenAny does not throw the
        // expected faults.
        await Task.WhenAny(Task.WhenAll(readings), Task.Delay(TimeSpan.FromSeconds(30), TestContext.Current.CancellationToken));

        Assert.All(readings, (reading, i) => Assert.Equal(i % 7 == 0 ? TaskStatus.Faulted : TaskStatus.RanToCompletion, reading.Status));
        Assert.All(readings.Where(reading => reading.IsCompletedSuccessfully), reading => Assert.True(reading.Result is <= Room or Huge));
    }
}
