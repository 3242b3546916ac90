using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>The components that get one kind of frame call. A disabled one is dropped when its turn comes, so disabling costs nothing.</summary>
sealed class Roster<T>(int bit, Action<T, float> call) where T : class
{
    readonly List<Component> members = [];

    public void Enter(Component component)
    {
        if (component is not T || (component.Rosters & bit) != 0) return;
        component.Rosters |= bit;
        members.Add(component);
    }

    /// <summary>Components that are added meanwhile wait for the next frame.</summary>
    public void Call(float seconds)
    {
        int count = members.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            var member = members[i];
            if (!member.IsAwake)
            {
                member.Rosters &= ~bit;
                continue;
            }
            members[kept++] = member;
            try { call((T)(object)member, seconds); }
            catch (Exception exception) { Log.Error(exception); }
        }
        members.RemoveRange(kept, count - kept);
    }
}
