using System.Collections;

namespace Bistro.Engine;

public partial class SceneObject
{
    /// <summary>The children of an object, in the order in which they are drawn.</summary>
    public sealed class ObjectList(SceneObject owner) : IEnumerable<SceneObject>
    {
        private readonly List<SceneObject> items = [];

        public int Count => items.Count;
        public SceneObject this[int index] => items[index];

        public void Add(SceneObject child)
        {
            ObjectDisposedException.ThrowIf(owner.IsDestroyed, owner);
            ObjectDisposedException.ThrowIf(child.IsDestroyed, child);
            if (child.Parent != null) throw new InvalidOperationException($"{child} has a parent already");
            items.Add(child);
            child.Attach(owner);
            owner.OnChildrenChanged();
        }

        public void Add(params ReadOnlySpan<SceneObject> children)
        {
            foreach (var child in children) Add(child);
        }

        public void Clear() => Visit(static child => child.Destroy());

        public void Move(SceneObject child, int index)
        {
            items.Remove(child);
            items.Insert(index, child);
            owner.OnChildrenChanged();
        }

        public List<SceneObject>.Enumerator GetEnumerator() => items.GetEnumerator();
        IEnumerator<SceneObject> IEnumerable<SceneObject>.GetEnumerator() => items.GetEnumerator();
        IEnumerator IEnumerable.GetEnumerator() => items.GetEnumerator();

        /// <summary>
        /// Calls the action for each child, even if the action changes the list. Children that are removed meanwhile are left out, and so
        /// are new ones: Add takes care of them.
        /// </summary>
        internal void Visit(Action<SceneObject> action)
        {
            using var walk = new Walk<SceneObject>(items);
            for (int i = 0; i < walk.Count; i++)
                if (walk[i].Parent == owner) action(walk[i]);
        }

        internal void Drop(SceneObject child)
        {
            items.Remove(child);
            owner.OnChildrenChanged();
        }
    }

    public sealed class ComponentList(SceneObject owner) : IEnumerable<Component>
    {
        private readonly List<Component> items = [];

        public int Count => items.Count;
        public Component this[int index] => items[index];

        public void Add(Component component)
        {
            component.Object = owner;
            items.Add(component);
            if (owner.game != null) owner.game.Lifecycle.Bring(component);
        }

        public List<Component>.Enumerator GetEnumerator() => items.GetEnumerator();
        IEnumerator<Component> IEnumerable<Component>.GetEnumerator() => items.GetEnumerator();
        IEnumerator IEnumerable.GetEnumerator() => items.GetEnumerator();
    }
}
