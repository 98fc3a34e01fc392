using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary><see cref="AddFace"/> gives each character below this script's object a face that looks at the finger.</summary>
public sealed class AddFaceToChilds : Script
{
    public SceneObject? face;

    public void AddFace()
    {
        // Tells the author how many characters there are.
        EngineConsole.Log($"{Transform.ChildCount}");
        foreach (var child in Transform.Children)
            if (face && child.SceneObject.FirstChild() is { } holder) AddTo(holder.Transform, face);
    }

    private static void AddTo(Transform holder, SceneObject face)
    {
        // The holder may already have a face. If other code has cloned that face, its name ends with "(Clone)".
        var added = holder.Find(face.Name + "(Clone)") ?? holder.Find(face.Name) ?? Clone(face, holder).Transform;
        added.SiblingIndex = holder.ChildCount - 1;
        added.Name = face.Name;
        added.LocalPosition = Vector3.Zero;
        added.GetComponent<FaceLooker>()?.childTransforms = [holder.Find(Rig.Mouth), holder.Find(Rig.EyeR), holder.Find(Rig.EyeL)];
    }
}

/// <summary><see cref="Fix"/> copies the positions of all parts from one set of characters to another set with the same parts.</summary>
public sealed class FixEyes : Script
{
    public Transform? parentTrue, paretnFalse;
    public List<Transform> sourceParts = [], targetParts = [];

    public void Fix()
    {
        if (!parentTrue || !paretnFalse) return;
        foreach (var (source, target) in parentTrue.Children.Zip(paretnFalse.Children))
        {
            // Two characters that do not match end the whole work. Two parts that do not match only end the work on their character.
            if (!Match(source, target, "")) return;
            sourceParts = [.. source.GetComponentsInChildren<Transform>(true)];
            targetParts = [.. target.GetComponentsInChildren<Transform>(true)];
            foreach (var (from, to) in sourceParts.Zip(targetParts))
            {
                if (!Match(from, to, $"{source.Name} and {target.Name}: ")) break;
                to.LocalPosition = from.LocalPosition;
            }
        }
    }

    private static bool Match(Transform source, Transform target, string where)
    {
        if (source.Name.Contains(target.Name, StringComparison.Ordinal)) return true;
        EngineConsole.Log($"{where}{source.Name} does not match {target.Name}");
        return false;
    }
}

/// <summary><see cref="LookerFix"/> gives every pupil a looker with the settings that are listed for the pupil's mesh.</summary>
public sealed class FixLooker : Script
{
    public SceneObject? parent;
    public List<LookerParam> lookers = [];
    public List<Transform> allTr = [];

    public void LookerFix()
    {
        // This word only marks the beginning of the following names in the console.
        EngineConsole.Log("SPARTA");
        allTr = [.. parent?.GetComponentsInChildren<Transform>(includeInactive: true) ?? []];
        foreach (var part in allTr)
        {
            if (part.GetComponent<MeshFilter>()?.SharedMesh?.Name is not { } mesh || !mesh.Contains("PUPIL")) continue;
            var looker = part.SceneObject.GetOrAddComponent<Looker>();
            if (lookers.Find(entry => entry.name == mesh) is not { } settings) continue;

            // Tells the author where the pupil is, by the name of the object that contains the whole food.
            EngineConsole.Log($"{part.SceneObject.Ancestor(levels: 5)?.Name}");
            settings.CopyTo(looker);
        }
    }

    public sealed class LookerParam
    {
        public string name = "";
        public float reactionRange, lookLag, residualTime;
        public Vector2 initialOffset, axisX, axisY;
        public Curve? offsetDependency;
        public Transform? lookObject;
        public Vector3 lookPosition;
        public bool UseMouseEmulator;

        public LookerParam() { }

        public LookerParam(Looker from, string name)
        {
            this.name = name;
            reactionRange = from.reactionRange;
            lookLag = from.lookLag;
            residualTime = from.residualTime;
            initialOffset = from.initialOffset;
            axisX = from.axisX;
            axisY = from.axisY;
            offsetDependency = from.offsetDependency;
            lookObject = from.lookObject;
            lookPosition = from.lookPosition;
            UseMouseEmulator = from.UseMouseEmulator;
        }

        internal void CopyTo(Looker to)
        {
            to.reactionRange = reactionRange;
            to.lookLag = lookLag;
            to.residualTime = residualTime;
            to.initialOffset = initialOffset;
            to.axisX = axisX;
            to.axisY = axisY;
            if (offsetDependency is { } dependency) to.offsetDependency = dependency;
            to.lookObject = lookObject;
            to.lookPosition = lookPosition;
            to.UseMouseEmulator = UseMouseEmulator;
        }
    }
}
