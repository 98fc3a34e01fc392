using System.Collections.Concurrent;

namespace Kelvo.Engine;

/// <summary>Finds things whose graph waits for a touch, although no touch can reach them.</summary>
internal sealed class TouchCheck
{
    private readonly ConcurrentBag<(AssetFile Scene, StateMachine Machine)> waiting = [];

    /// <summary>Notes the machines of a complete scene.</summary>
    public void Add(AssetFile scene, SceneObject root)
    {
        foreach (var machine in root.GetComponentsInChildren<StateMachine>(includeInactive: true))
            if (machine.Graph is { } graph && graph.Takes(AuthoredCheck.TouchEvent)) waiting.Add((scene, machine));
    }

    /// <summary>
    /// Reports things that share a graph only if none of them has a collider, because it can be enough that one of them feels touches.
    /// </summary>
    public void Conclude()
    {
        foreach (var alike in waiting.GroupBy(thing => thing.Machine.Graph!.States))
        {
            // A script may add a collider when the game runs.
            if (alike.Any(thing => thing.Machine.GetComponent<TouchArea>() || thing.Machine.GetComponent<Script>())) continue;
            foreach (var (scene, machine) in alike)
            {
                // A thing that shows nothing may be a model, whose graph is copied to others.
                var isShown = machine.GetComponentInChildren<Picture>(includeInactive: true);
                if (isShown) EngineConsole.Error($"{scene}: {machine.SceneObject.Name} waits for a touch, but has no collider");
            }
        }
    }
}
