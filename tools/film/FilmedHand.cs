using Kelvo.Engine;

namespace Kelvo.Film;

/// <summary>Stands for the child's finger: it follows the pointer and dips while that is held.</summary>
internal sealed class FilmedHand : Component
{
    private const float Distance = 20, Lifted = 1.1f, Dipped = 0.9f, Ease = 0.3f;

    protected override void OnWake() => SceneObject.AddComponent<SpriteRenderer>().Sprite = Assets.Load<Texture>("Pictures/HAND");

    protected override void OnLateUpdate()
    {
        var pointer = Input.MousePosition;
        var held = Input.MouseHeld();
        var place = Camera.Main!.ScreenToWorld(new(pointer.x, pointer.y, Distance));
        Transform.Position = Vector3.Lerp(Transform.Position, place, held ? 1 : Ease);
        Transform.LocalScale = Vector3.One * (held ? Dipped : Lifted);
    }
}
